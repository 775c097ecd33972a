namespace Eightfold;

/// <summary>What concerns the whole program.</summary>
public static class AppSignals
{
    /// <summary>For those who put texts together: labels with a key follow by themselves.</summary>
    public static readonly Signal ChangeLanguage = new();

    /// <summary>There may be newer content of every kind.</summary>
    public static readonly Signal DownloadAssetBundleComplete = new();

    /// <summary>The player comes back at once from where he wanted to go: a file of it is damaged.</summary>
    public static readonly Signal NoWayIn = new();

    /// <summary>"Back" was pressed, and no screen is open that it would close.</summary>
    public static readonly Signal EscapeButton = new();
}
