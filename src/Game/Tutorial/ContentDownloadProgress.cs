/*
 * Polls the asset bundle controller each frame, so no download event is needed: the loading
 * display is active only while a download runs, and bar and text take the same progress value.
 */
namespace Eightfold;

/// <summary>Shows the progress of the content download during the tutorial battle.</summary>
public sealed class ContentDownloadProgress : SceneComponent
{
    [FromTemplate] private SceneObject LoadingObj { get; set; } = null!;
    [FromTemplate] private ProgressBar LoadingFill { get; set; } = null!;
    [FromTemplate] private Text LoadingPercent { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var content = AssetBundleController.Instance;
        if (LoadingObj.ActiveSelf != content.IsDownloading) LoadingObj.ActiveSelf = content.IsDownloading;
        // Bar and text keep their last values once the download has ended.
        if (!content.IsDownloading) return;
        LoadingFill.Fill = content.Progress;
        LoadingPercent.Content = UtilityGame.Format(TextKeys.DOWNLOADING.Localize(), DownloadHelper.FormatPercent(content.Progress));
    }
}
