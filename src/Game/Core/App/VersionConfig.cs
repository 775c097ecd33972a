namespace Eightfold;

/// <summary>What belongs to this edition of the program rather than to the game.</summary>
public sealed class VersionConfig : SheetAsset<VersionConfig>
{
    /// <summary>By which stores and the server know the program.</summary>
    public string PackageName { get; private set; } = "";

    /// <summary>The edition that is paid for once.</summary>
    public bool IsPremium { get; private set; }

    /// <summary>The host that knows the game servers.</summary>
    public string Server { get; private set; } = "";

    /// <summary>The address at which content is published; empty for the configuration server.</summary>
    public string AssetBundle { get; private set; } = "";

    /// <summary>A second address of the same, faster or nearer; empty without one.</summary>
    public string DigitalOceanAssetBundle { get; private set; } = "";

    /// <summary>Under which the remote configuration of the servers is kept.</summary>
    public string RemoteKey { get; private set; } = "";

    /// <summary>The key may be one for this version only.</summary>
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
