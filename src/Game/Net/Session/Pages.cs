namespace Eightfold;

/// <summary>
/// The pages around the game, by name: their addresses stand in conf/pages. One that begins with "/" is on the server that
/// the game plays on, an empty one isn't there yet.
/// </summary>
public static class Pages
{
    private const string File = "conf/pages";

    public static bool Has(string name) => AddressOf(name).Length > 0;

    public static void Open(string name)
    {
        if (AddressOf(name) is { Length: > 0 } address) World.Device.OpenPage(address[0] == '/' ? NetworkConfig.GetPageURI(address) : address);
        else Log.Info($"no address is set for the page \"{name}\"");
    }

    /// <summary>Where players ask for help.</summary>
    public static void OpenFormSupport() => Open("support");

    private static string AddressOf(string name) => World.Assets.Record<Dictionary<string, string>>(File)?.GetValueOrDefault(name) ?? "";
}
