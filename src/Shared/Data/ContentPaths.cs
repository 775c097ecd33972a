namespace Eightfold;

/// <summary>Paths of published content, for the tool that publishes it and the game that downloads it.</summary>
public static class ContentPaths
{
    /// <summary>File that maps each version of the program to its content.</summary>
    public const string VERSION_LINK_FILE_NAME = "link_config.json";

    /// <summary>File that lists the bundles of an upload.</summary>
    public const string MANIFEST_FILE_NAME = "asset_bundle_config.json";

    /// <summary>Path of the version file. Each platform and each edition has its own content.</summary>
    public static string GetBucketVersionLinkPath(BundlePlatform platform, AppSaleType edition) =>
        $"{platform}/{edition}/{VERSION_LINK_FILE_NAME}";

    /// <param name="dataVersion">Version in the name of the data folder, see <see cref="ContentLink.DataFolder"/>.</param>
    /// <param name="fileName">A bundle or <see cref="MANIFEST_FILE_NAME"/>.</param>
    public static string GetBucketBundlePath(BundlePlatform platform, AppSaleType edition, string dataVersion, int uploadNumber, string fileName) =>
        $"{platform}/{edition}/data_{dataVersion}/AssetBundle/main/{GetUploadPath(uploadNumber, fileName)}";

    /// <summary>Path of a file within a data folder.</summary>
    public static string GetUploadPath(int uploadNumber, string fileName) => $"upload_{uploadNumber}/{fileName}";
}

/// <summary>Platforms, as named in the folders of the storage.</summary>
public enum BundlePlatform { Android, IPhonePlayer }

public enum AppSaleType { Free, Paid }
