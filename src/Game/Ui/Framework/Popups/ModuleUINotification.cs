namespace Eightfold;

/// <summary>Says something with one button, or asks a question with two.</summary>
public sealed class ModuleUINotification : AnimatorUGUIPanel
{
    private bool _isYesNo;
    private bool _keepOnClickBg;
    private bool _canClose = true;
    private Action? _yes;
    private Action? _no;

    public override bool CanClose => _canClose;

    /// <summary>It closes because the answer is no.</summary>
    public bool IsDenied { get; private set; }

    /// <summary>Called once, when it is closed and before the answer.</summary>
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

    /// <summary>Whom the answer is told; with one button, whichever is there.</summary>
    public void SetAnswers(Action? yes, Action? no) => (_yes, _no) = (yes, no);

    /// <summary>Whether it asks for this answer now.</summary>
    public bool IsAbout(Action yes) => IsOpened && _yes == yes;

    /// <summary>Takes the place of what was asked before.</summary>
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

    /// <summary>Closes it, whether or not the player may.</summary>
    public void Dismiss()
    {
        _canClose = true;
        Close();
    }

    /// <summary>It is seen over whatever was opened since: that stays.</summary>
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

    /// <summary>Who is led elsewhere isn't led on from here.</summary>
    protected override void OnHide() => ClosingPopup = null;

    private void Answer(TypeSoundSE sound, Action? answer)
    {
        SoundManager.Instance.PlayAudioSE(sound);
        Dismiss();
        answer?.Invoke();
    }
}
