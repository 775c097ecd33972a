namespace Eightfold;

/// <summary>For developers: from which host content comes, until all of it is here.</summary>
public sealed class AssetBundleDownloadState : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var content = AssetBundleController.Instance;
        Label.Content = content.IsReady ? "" : content.IsBackUp ? "Download from DO :False" : "Download from DO :True";
    }
}
