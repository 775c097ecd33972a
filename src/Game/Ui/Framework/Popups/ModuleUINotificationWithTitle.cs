namespace Eightfold;

/// <summary>Question with a title and one or two coloured buttons.</summary>
public sealed class ModuleUINotificationWithTitle : AnimatorUGUIPanel
{
    private Action? _yes;
    private Action? _no;
    private Action? _closed;

    [FromTemplate]
    private Text TitleTxt { get; set; } = null!;

    [FromTemplate]
    private Text ContentTxt { get; set; } = null!;

    [FromTemplate]
    private Text YesTxt { get; set; } = null!;

    [FromTemplate]
    private Text NoTxt { get; set; } = null!;

    [FromTemplate]
    private Button NoBtn { get; set; } = null!;

    /// <param name="closeAction">Called whenever the popup closes, before the callback of the answer.</param>
    public void InitData(
        string content, string title, bool isYesNo, string localizeYes, string localizeNo,
        Action? yesAction, Action? noAction, Action? closeAction)
    {
        (_yes, _no, _closed) = (yesAction, noAction, closeAction);
        TitleTxt.Content = title.ToUpper();
        ContentTxt.Content = content;
        YesTxt.Content = localizeYes.Localize();
        NoTxt.Content = localizeNo.Localize();
        NoBtn.Object.ActiveSelf = isYesNo;
    }

    public void OnClickYes() => Answer(Take(ref _yes));

    public void OnClickNo() => Answer(Take(ref _no));

    public override void Close()
    {
        base.Close();
        Take(ref _closed)?.Invoke();
    }

    private void Answer(Action? answer)
    {
        Close();
        answer?.Invoke();
    }
}
