namespace Eightfold;

/// <summary>Configuration of an edition of the program: package name, servers and content addresses.</summary>
public sealed class EditionConfig : SheetAsset<EditionConfig>
{
    /// <summary>Identifies the program in stores and to the server.</summary>
    public string PackageName { get; private set; } = "";

    /// <summary>Whether this is the paid edition.</summary>
    public bool IsPremium { get; private set; }

    /// <summary>Host that returns the list of game servers.</summary>
    public string ServerListHost { get; private set; } = "";

    /// <summary>URL of the content downloads; empty to get it from the configuration server.</summary>
    public string ContentUrl { get; private set; } = "";

    /// <summary>Alternative URL of the same content, for faster downloads; empty for none.</summary>
    public string MirrorContentUrl { get; private set; } = "";

    /// <summary>Key with which the client requests the list of server environments.</summary>
    public string RemoteConfigKey { get; private set; } = "";

    /// <summary>Whether the program's version is appended to <see cref="RemoteConfigKey"/>.</summary>
    public bool AppendsVersionToKey { get; private set; }

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        PackageName = row.String("package_name");
        IsPremium = row.Bool("premium");
        ServerListHost = row.String("server");
        ContentUrl = row.String("asset_bundle");
        MirrorContentUrl = row.String("digital_ocean");
        RemoteConfigKey = row.String("remote_key");
        AppendsVersionToKey = row.Bool("remote_append_version");
    }
}
