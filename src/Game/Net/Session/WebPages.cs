namespace Eightfold;

/// <summary>
/// Opens web pages such as the support form, by name. The addresses are in <c>conf/pages</c>. An address that starts
/// with "/" is on the game's server; an empty one is not available yet.
/// </summary>
public static class WebPages
{
    private const string ConfigPath = "conf/pages";

    public static bool Has(string name) => GetAddress(name).Length > 0;

    public static void Open(string name)
    {
        var address = GetAddress(name);
        if (address.StartsWith('/')) address = NetworkConfig.GetPageURI(address);
        if (address.Length == 0) Log.Info($"no address is configured for the page \"{name}\"");
        else if (!World.Device.OpenPage(address)) SessionSignals.BrowserMissing.Post(address);
    }

    public static void OpenSupportForm() => Open("support");

    private static string GetAddress(string name) => World.Assets.ReadJson<Dictionary<string, string>>(ConfigPath)?.GetValueOrDefault(name) ?? "";
}
