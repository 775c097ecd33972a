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
        var address = AddressOf(name);
        if (address.StartsWith('/')) address = NetworkConfig.GetPageURI(address);
        if (address.Length == 0) Log.Info($"no address is set for the page \"{name}\"");
        else if (!World.Device.OpenPage(address)) SessionSignals.NoBrowser.Post(address);
    }

    /// <summary>Where players ask for help.</summary>
    public static void OpenFormSupport() => Open("support");

    private static string AddressOf(string name) => World.Assets.Record<Dictionary<string, string>>(File)?.GetValueOrDefault(name) ?? "";
}
