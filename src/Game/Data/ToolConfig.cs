namespace Eightfold;

/// <summary>
/// What whoever publishes content chose the last time, and where an upload lies in the storage: the same places in which
/// <see cref="AssetBundleLink"/> looks for it.
/// </summary>
public sealed class ToolConfig
{
    private const string Manifest = "asset_bundle_config.json";

    private static KeyValueStore Store => World.Device.Settings;

    public string ProjectId
    {
        get => Store.Text("project_id");
        set => Store.Set("project_id", value);
    }

    /// <summary>Where the key to the storage lies on this machine.</summary>
    public string CredentialPath
    {
        get => Store.Text("credentialPath");
        set => Store.Set("credentialPath", value);
    }

    public BundlePlatform SelectedPlatform
    {
        get => (BundlePlatform)Store.Int("platform");
        set => Store.Set("platform", (int)value);
    }

    public string SelectedBucket
    {
        get => Store.Text("bucket_name");
        set => Store.Set("bucket_name", value);
    }

    /// <summary>The version of the program that the content is for.</summary>
    public string VersionUpload
    {
        get => Store.Text("version");
        set => Store.Set("version", value);
    }

    public int UploadVersion
    {
        get => Store.Int("upload_version");
        set => Store.Set("upload_version", value);
    }

    public string AssetBundleFolderPath
    {
        get => Store.Text("assetBundlePath");
        set => Store.Set("assetBundlePath", value);
    }

    /// <summary>Chosen anew for each upload.</summary>
    public BundleType BundleType { get; set; }

    /// <inheritdoc cref="BundleType"/>
    public AppSaleType AppSaleType { get; set; }

    /// <summary>The bucket as the storage spells it.</summary>
    public string GetSelectedBucketName() => SelectedBucket.ToLowerInvariant().Replace('_', '-');

    /// <summary>Where the finished bundles lie on this machine.</summary>
    public string GetFullAssetBundleFolderPath(BundlePlatform platform, BundleType bundleType) =>
        Path.Combine(AssetBundleFolderPath, platform.ToString(), bundleType.ToString());

    /// <summary>The manifest of an upload.</summary>
    public static string GetBucketBundleConfigPath(BundlePlatform platform, AppSaleType freeOrPaid, string buildVersion, int upVersion, BundleType bundleType) =>
        $"{platform}/{freeOrPaid}/data_{buildVersion}/AssetBundle/{bundleType}/upload_{upVersion}/{Manifest}";

    public static string GetBucketLuaPath(BundlePlatform platform, string buildVersion, int upVersion) =>
        Patch(platform, buildVersion, upVersion, "lua_config.json");

    public static string GetBucketCsvPath(BundlePlatform platform, string buildVersion, int upVersion) =>
        Patch(platform, buildVersion, upVersion, "csv_config.json");

    /// <summary>Where the published manifest is kept to compare with; its folder is there afterwards.</summary>
    public string GetAssetBundleConfigJsonLocalDownloadPath() =>
        Path.Combine(Directory.CreateDirectory(Path.Combine("Assets", BundleType.ToString())).FullName, Manifest);

    private static string Patch(BundlePlatform platform, string buildVersion, int upVersion, string file) =>
        upVersion == 0 ? $"{platform}/{buildVersion}/{file}" : $"{platform}/{buildVersion}/patch_{upVersion}/{file}";
}

/// <summary>The folders of the storage.</summary>
public enum BundlePlatform { Android, IPhonePlayer }

public enum BundleType { main, true_color }

public enum AppSaleType { Free, Paid }
