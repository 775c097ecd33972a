namespace Eightfold;

/// <summary>How published content is laid out, for whoever publishes it and for whoever looks for it.</summary>
public static class ToolConfig
{
    /// <summary>Says which content belongs to which version of the program.</summary>
    public const string VERSION_LINK_FILE_NAME = "link_config.json";

    /// <summary>Lists the bundles of an upload.</summary>
    public const string MANIFEST_FILE_NAME = "asset_bundle_config.json";

    /// <summary>Each kind of device and each edition has content of its own.</summary>
    public static string GetBucketVersionLinkPath(BundlePlatform platform, AppSaleType freeOrPaid) =>
        $"{platform}/{freeOrPaid}/{VERSION_LINK_FILE_NAME}";

    /// <param name="dataVersion">The name of the data folder, as <see cref="LinkVersion"/> has it.</param>
    /// <param name="file">A bundle or <see cref="MANIFEST_FILE_NAME"/>.</param>
    public static string GetBucketBundlePath(BundlePlatform platform, AppSaleType freeOrPaid, string dataVersion, int upVersion, string file) =>
        $"{platform}/{freeOrPaid}/data_{dataVersion}/AssetBundle/main/{GetUploadPath(upVersion, file)}";

    /// <summary>The end of it, which alone tells the files of one data folder apart.</summary>
    public static string GetUploadPath(int upVersion, string file) => $"upload_{upVersion}/{file}";
}

/// <summary>The folders of the storage.</summary>
public enum BundlePlatform { Android, IPhonePlayer }

public enum AppSaleType { Free, Paid }
