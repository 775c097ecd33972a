namespace Eightfold;

/// <summary>Knows where content is published: two hosts, on each a list of versions, their manifests and the bundles.</summary>
public sealed class AssetBundleLink
{
    private LinkVersion? _version;

    private static VersionConfig Settings => Edition.LoadVersionConfig();

    private static BundlePlatform Platform => OperatingSystem.IsIOS() ? BundlePlatform.IPhonePlayer : BundlePlatform.Android;

    private static AppSaleType SaleType => Edition.IsFreeStoreVersion() ? AppSaleType.Free : AppSaleType.Paid;

    /// <summary>The second host is in use. It is where the game begins to look.</summary>
    public bool IsBackUp { get; private set; } = true;

    /// <summary>The next request goes to the other host, where there is one.</summary>
    public void ChangeHost() => IsBackUp = !IsBackUp;

    /// <summary>False when the list has nothing for this version of the program.</summary>
    public bool Choose(List<LinkVersion> entries) => (_version = LinkVersion.Choose(entries, UtilityGame.GetVersion())) is not null;

    public string GetLinkVersionURI() => $"{GetAssetBundleURL()}/{ToolConfig.GetBucketVersionLinkPath(Platform, SaleType)}";

    public string GetConfigAssetBundleURI() => Uploaded(_version!.UploadNumber, ToolConfig.MANIFEST_FILE_NAME);

    public string GetAssetBundleURI(AssetBundleInfo info) => Uploaded(info.UploadNumber, info.Name);

    private string Uploaded(int upload, string file) =>
        $"{GetAssetBundleURL()}/{ToolConfig.GetBucketBundlePath(Platform, SaleType, _version!.DataFolder, upload, file)}";

    private string GetAssetBundleURL()
    {
        var first = Settings.DigitalOceanAssetBundle;
        var second = Settings.AssetBundle.Length > 0 ? Settings.AssetBundle : NetworkConfig.ContentURI;
        return IsBackUp || first.Length == 0 ? second : first;
    }
}
