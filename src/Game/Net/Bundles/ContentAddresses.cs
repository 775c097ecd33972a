namespace Eightfold;

/// <summary>Addresses of published content: two hosts, each with a list of versions, their manifests and the asset bundles.</summary>
public sealed class ContentAddresses
{
    private ContentLink? _version;

    private static EditionConfig Settings => Edition.GetConfig();

    private static BundlePlatform Platform => OperatingSystem.IsIOS() ? BundlePlatform.IPhonePlayer : BundlePlatform.Android;

    private static AppSaleType SaleType => Edition.IsFree() ? AppSaleType.Free : AppSaleType.Paid;

    /// <summary>Whether the main host is in use, rather than the mirror. The search for new content starts at the main host.</summary>
    public bool UsesMainHost { get; private set; } = true;

    /// <summary>Switches to the other host for the next request, if there are two.</summary>
    public void ChangeHost() => UsesMainHost = !UsesMainHost || Settings.MirrorContentUrl.Length == 0;

    /// <summary>Selects the entry for this version of the program. Returns false if there is none.</summary>
    public bool SelectVersion(List<ContentLink> entries) => (_version = ContentLink.Choose(entries, UtilityGame.GetVersion())) is not null;

    public string GetVersionListAddress() => $"{GetHostAddress()}/{ContentPaths.GetBucketVersionLinkPath(Platform, SaleType)}";

    public string GetManifestAddress() => GetUploadAddress(_version!.UploadNumber, ContentPaths.MANIFEST_FILE_NAME);

    public string GetBundleAddress(AssetBundleInfo info) => GetUploadAddress(info.UploadNumber, info.Name);

    private string GetUploadAddress(int upload, string file) =>
        $"{GetHostAddress()}/{ContentPaths.GetBucketBundlePath(Platform, SaleType, _version!.DataFolder, upload, file)}";

    private string GetHostAddress() => !UsesMainHost ? Settings.MirrorContentUrl
        : Settings.ContentUrl.Length > 0 ? Settings.ContentUrl : NetworkConfig.ContentURI;
}
