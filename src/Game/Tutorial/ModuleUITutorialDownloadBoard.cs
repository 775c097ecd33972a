namespace Eightfold;

/// <summary>
/// Shows the progress of the content download after the lessons of the tutorial battle. The player can fight on instead
/// of waiting.
/// </summary>
public sealed class ModuleUITutorialDownloadBoard : AnimatedPanel
{
    private Action? _onFinished;
    private Action? _onKeepPlaying;

    [FromTemplate] private Text DownloadPercentTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar DownloadFill { get; set; } = null!;

    public void SetCallbacks(Action onFinished, Action onKeepPlaying) =>
        (_onFinished, _onKeepPlaying) = (onFinished, onKeepPlaying);

    public override void Close() => CloseThen(_onKeepPlaying);

    protected override void OnShow() => GameApp.PauseGame(Object);

    protected override void OnEveryFrame()
    {
        var content = AssetBundleController.Instance;
        DownloadFill.Fill = content.Progress;
        DownloadPercentTxt.Content = UtilityGame.Format(TextKeys.DOWNLOADING.Localize(), DownloadHelper.FormatPercent(content.Progress));
        if (!content.IsDownloading) CloseThen(_onFinished);
    }

    private void CloseThen(Action? next)
    {
        if (!IsOpened) return;
        base.Close();
        next?.Invoke();
    }
}
