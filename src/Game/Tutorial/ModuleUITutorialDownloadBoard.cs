namespace Eightfold;

/// <summary>
/// Shows the progress of the content download after the lessons of the tutorial battle. The player can fight on instead
/// of waiting.
/// </summary>
public sealed class ModuleUITutorialDownloadBoard : AnimatorUGUIPanel
{
    private Action? _finished;
    private Action? _keepPlaying;

    [FromTemplate] private Text DownloadPercentTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar DownloadFill { get; set; } = null!;

    public void InitData(Action afterFinishDownload, Action afterClickKeepPlaying) => (_finished, _keepPlaying) = (afterFinishDownload, afterClickKeepPlaying);

    public override void Close() => Leave(_keepPlaying);

    protected override void OnShow() => GameApp.PauseGame(Object);

    protected override void OnEveryFrame()
    {
        var content = AssetBundleController.Instance;
        DownloadFill.Fill = content.Progress;
        DownloadPercentTxt.Content = UtilityGame.Format(Keys.DOWNLOADING.Localize(), DownloadHelper.GetProgressPercent(content.Progress));
        if (!content.IsDownloadingAsset) Leave(_finished);
    }

    private void Leave(Action? next)
    {
        if (!IsOpened) return;
        base.Close();
        next?.Invoke();
    }
}
