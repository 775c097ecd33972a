/*
 * Asks a titled question and reports both the answer and the closing. InitData replaces all three
 * callbacks, so it has to run for each new question. An answer goes through Close, which makes the
 * order base.Close, _onClosing, then the callback of the answer.
 */
namespace Eightfold;

/// <summary>Question with a title and one or two coloured buttons.</summary>
public sealed class ModuleUINotificationWithTitle : AnimatedPanel
{
    private Action? _onYes;
    private Action? _onNo;
    private Action? _onClosing;

    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text ContentTxt { get; set; } = null!;
    [FromTemplate] private Text YesLabel { get; set; } = null!;
    [FromTemplate] private Text NoLabel { get; set; } = null!;
    [FromTemplate] private Button NoBtn { get; set; } = null!;

    /// <param name="onClosing">Called whenever the popup closes, before the callback of the answer.</param>
    public void InitData(
        string content, string title, bool isYesNo, string yesKey, string noKey,
        Action? onYes, Action? onNo, Action? onClosing)
    {
        (_onYes, _onNo, _onClosing) = (onYes, onNo, onClosing);
        TitleTxt.Content = title.ToUpper();
        ContentTxt.Content = content;
        YesLabel.Content = yesKey.Localize();
        NoLabel.Content = noKey.Localize();
        // With isYesNo false, the yes button remains and still runs onYes.
        NoBtn.Object.ActiveSelf = isYesNo;
    }

    public void OnClickYes() => Answer(TakeCallback(ref _onYes));

    public void OnClickNo() => Answer(TakeCallback(ref _onNo));

    /// <summary>
    /// Closing without an answer runs only _onClosing, not onNo.
    /// </summary>
    public override void Close()
    {
        base.Close();
        TakeCallback(ref _onClosing)?.Invoke();
    }

    private void Answer(Action? callback)
    {
        // The argument was evaluated before this call, so the answer's callback is already in hand
        // when the popup closes.
        Close();
        callback?.Invoke();
    }
}
