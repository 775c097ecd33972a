namespace Eightfold;

/// <summary>Message with one button, or question with two.</summary>
public sealed class ModuleUINotification : AnimatorUGUIPanel
{
    private bool _isYesNo;
    private bool _keepOnClickBg;
    private bool _canClose = true;
    private Action? _yes;
    private Action? _no;

    public override bool CanClose => _canClose;

    /// <summary>Whether the player has answered no.</summary>
    public bool IsDenied { get; private set; }

    /// <summary>Called once when the popup closes, before the callback of the answer.</summary>
    public Action? ClosingPopup { get; set; }

    [FromTemplate]
    private Canvas Canvas { get; set; } = null!;

    [FromTemplate]
    private Text ContentText { get; set; } = null!;

    [FromTemplate]
    private SceneObject YesNoBar { get; set; } = null!;

    [FromTemplate]
    private SceneObject OkBtn { get; set; } = null!;

    [FromTemplate]
    private Text YesText { get; set; } = null!;

    [FromTemplate]
    private Text NoText { get; set; } = null!;

    /// <summary>Sets the callbacks for the answers. A single button calls the one that isn't null.</summary>
    public void SetAnswers(Action? yes, Action? no) => (_yes, _no) = (yes, no);

    /// <summary>Whether the popup is open and its positive answer has this callback.</summary>
    public bool IsAbout(Action yes) => IsOpened && _yes == yes;

    /// <summary>Sets the content, in place of any previous message.</summary>
    public void Init(
        string content, bool isYesNo, string localizeYes, string localizeNo, string layer, bool keepOnClickBg, bool canClose)
    {
        (_isYesNo, _keepOnClickBg, _canClose, IsDenied) = (isYesNo, keepOnClickBg, canClose, false);
        ContentText.Content = content;
        YesNoBar.ActiveSelf = isYesNo;
        OkBtn.ActiveSelf = !isYesNo;
        YesText.Content = localizeYes.Localize();
        NoText.Content = localizeNo.Localize();
        Canvas.SortingLayer = layer;
        Introduce();
    }

    public void ClickOnBackground()
    {
        if (_keepOnClickBg) return;
        if (_isYesNo) ClickBtnNo();
        else ClickBtnOk();
    }

    public void ClickBtnYes() => Answer(TypeSoundSE.ConfirmNotification, Take(ref _yes));

    public void ClickBtnNo()
    {
        IsDenied = true;
        Answer(TypeSoundSE.ClickButton, Take(ref _no));
    }

    public void ClickBtnOk() => Answer(TypeSoundSE.ConfirmNotification, Take(ref _yes) ?? Take(ref _no));

    /// <summary>Closes the popup, even if the player can't.</summary>
    public void Dismiss()
    {
        _canClose = true;
        Close();
    }

    /// <summary>Closes only this popup. Panels that were opened later stay open.</summary>
    public override void Close()
    {
        if (!CanClose) return;
        var closed = ClosingPopup;
        ClosingPopup = null;
        if (IsOpened)
        {
            Withdraw();
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClickButton);
        }
        closed?.Invoke();
    }

    /// <summary>If the popup disappears because another screen opens, its callback mustn't run.</summary>
    protected override void OnHide() => ClosingPopup = null;

    private void Answer(TypeSoundSE sound, Action? answer)
    {
        SoundManager.Instance.PlayAudioSE(sound);
        Dismiss();
        answer?.Invoke();
    }
}
