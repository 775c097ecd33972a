namespace Eightfold;

/// <summary>
/// Opens web pages such as the support form, by name. The addresses are in <c>conf/pages</c>. An address that starts
/// with "/" is on the game's server; an empty one is not available yet.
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

    /// <summary>Support form.</summary>
    public static void OpenFormSupport() => Open("support");

    private static string AddressOf(string name) => World.Assets.Record<Dictionary<string, string>>(File)?.GetValueOrDefault(name) ?? "";
}
