namespace Eightfold;

/// <summary>Knows where content is published: two hosts, on each a list of versions, their manifests and the bundles.</summary>
public sealed class AssetBundleLink
{
    private const string VersionList = "link_config.json";
    private const string Manifest = "asset_bundle_config.json";

    private LinkVersion? _version;

    private static VersionConfig Settings => UtilityGame.LoadVersionConfig();

    /// <summary>The second host is in use. It is where the game begins to look.</summary>
    public bool IsBackUp { get; private set; } = true;

    /// <summary>The next request goes to the other host, where there is one.</summary>
    public void ChangeHost() => IsBackUp = !IsBackUp;

    /// <summary>False when the list has nothing for this version of the program.</summary>
    public bool Choose(List<LinkVersion> entries) => (_version = LinkVersion.Choose(entries, UtilityGame.GetVersion())) is not null;

    public string GetLinkVersionURI() => $"{GetAssetBundleURL()}/{VersionList}";

    public string GetConfigAssetBundleURI() => Uploaded(_version!.UpVersion, Manifest);

    public string GetAssetBundleURI(AssetBundleInfo info) => Uploaded(info.UpVersion, info.Name);

    private string Uploaded(int upload, string file) => $"{GetAssetBundleURL()}/data_{_version!.Data}/AssetBundle/main/upload_{upload}/{file}";

    private string GetAssetBundleURL()
    {
        var first = Settings.DigitalOceanAssetBundle;
        var second = Settings.AssetBundle.Length > 0 ? Settings.AssetBundle : NetworkConfig.ContentURI;
        var platform = OperatingSystem.IsIOS() ? "IPhonePlayer" : "Android";
        return $"{(IsBackUp || first.Length == 0 ? second : first)}/{platform}/{(GameManager.Instance.IsBuyVersion ? "Paid" : "Free")}";
    }
}
