namespace Eightfold;

/// <summary>Configuration of an edition of the program: package name, servers and content addresses.</summary>
public sealed class VersionConfig : SheetAsset<VersionConfig>
{
    /// <summary>Identifies the program in stores and to the server.</summary>
    public string PackageName { get; private set; } = "";

    /// <summary>Whether this is the paid edition.</summary>
    public bool IsPremium { get; private set; }

    /// <summary>Host that returns the list of game servers.</summary>
    public string Server { get; private set; } = "";

    /// <summary>URL of the content downloads; empty to get it from the configuration server.</summary>
    public string AssetBundle { get; private set; } = "";

    /// <summary>Alternative URL of the same content, for faster downloads; empty for none.</summary>
    public string DigitalOceanAssetBundle { get; private set; } = "";

    /// <summary>Key of the servers' remote configuration.</summary>
    public string RemoteKey { get; private set; } = "";

    /// <summary>Whether the program's version is appended to <see cref="RemoteKey"/>.</summary>
    public bool RemoteAppendVersion { get; private set; }

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        PackageName = row.String("package_name");
        IsPremium = row.Bool("premium");
        Server = row.String("server");
        AssetBundle = row.String("asset_bundle");
        DigitalOceanAssetBundle = row.String("digital_ocean");
        RemoteKey = row.String("remote_key");
        RemoteAppendVersion = row.Bool("remote_append_version");
    }
}
