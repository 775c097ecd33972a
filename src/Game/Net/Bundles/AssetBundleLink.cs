namespace Eightfold;

/// <summary>Addresses of published content: two hosts, each with a list of versions, their manifests and the asset bundles.</summary>
public sealed class AssetBundleLink
{
    private LinkVersion? _version;

    private static VersionConfig Settings => Edition.LoadVersionConfig();

    private static BundlePlatform Platform => OperatingSystem.IsIOS() ? BundlePlatform.IPhonePlayer : BundlePlatform.Android;

    private static AppSaleType SaleType => Edition.IsFreeStoreVersion() ? AppSaleType.Free : AppSaleType.Paid;

    /// <summary>Whether the backup host is in use. The search starts there.</summary>
    public bool IsBackUp { get; private set; } = true;

    /// <summary>Switches to the other host for the next request, if there are two.</summary>
    public void ChangeHost() => IsBackUp = !IsBackUp;

    /// <summary>Selects the entry for this version of the program. Returns false if there is none.</summary>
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
