namespace Eightfold;

/// <summary>Message with one button, or question with two.</summary>
public sealed class ModuleUINotification : AnimatedPanel
{
    private bool _isYesNo;
    private bool _ignoresBackgroundPress;
    private bool _canClose = true;
    private Action? _onYes;
    private Action? _onNo;

    public override bool CanClose => _canClose;

    /// <summary>Whether the player has answered no.</summary>
    public bool HasAnsweredNo { get; private set; }

    /// <summary>Called once when the popup closes, before the callback of the answer.</summary>
    public Action? OnClosing { get; set; }

    [FromTemplate] private Canvas Canvas { get; set; } = null!;
    [FromTemplate] private Text ContentText { get; set; } = null!;
    [FromTemplate] private SceneObject YesNoBar { get; set; } = null!;
    [FromTemplate] private SceneObject OkBtn { get; set; } = null!;
    [FromTemplate] private Text YesText { get; set; } = null!;
    [FromTemplate] private Text NoText { get; set; } = null!;

    /// <summary>
    /// Sets the callbacks for the answers. A message with a single button calls <paramref name="onYes"/>, or
    /// <paramref name="onNo"/> if that is null.
    /// </summary>
    public void SetCallbacks(Action? onYes, Action? onNo) => (_onYes, _onNo) = (onYes, onNo);

    /// <summary>Whether the popup is open and its positive answer has this callback.</summary>
    public bool IsAskingFor(Action onYes) => IsOpened && _onYes == onYes;

    /// <summary>Sets the content, in place of any previous message.</summary>
    public void Init(
        string content, bool isYesNo, string yesKey, string noKey, string layer, bool ignoresBackgroundPress, bool canClose)
    {
        (_isYesNo, _ignoresBackgroundPress, _canClose, HasAnsweredNo) = (isYesNo, ignoresBackgroundPress, canClose, false);
        ContentText.Content = content;
        YesNoBar.ActiveSelf = isYesNo;
        OkBtn.ActiveSelf = !isYesNo;
        YesText.Content = yesKey.Localize();
        NoText.Content = noKey.Localize();
        Canvas.SortingLayer = layer;
        RestartInputDelay();
    }

    public void ClickOnBackground()
    {
        if (_ignoresBackgroundPress) return;
        if (_isYesNo) ClickBtnNo();
        else ClickBtnOk();
    }

    public void ClickBtnYes() => Answer(SoundType.ConfirmNotification, TakeCallback(ref _onYes));

    public void ClickBtnNo()
    {
        HasAnsweredNo = true;
        Answer(SoundType.ClickButton, TakeCallback(ref _onNo));
    }

    public void ClickBtnOk() => Answer(SoundType.ConfirmNotification, TakeCallback(ref _onYes) ?? TakeCallback(ref _onNo));

    /// <summary>Closes the popup, even if the player isn't allowed to close it.</summary>
    public void ForceClose()
    {
        _canClose = true;
        CloseUnanswered();
    }

    /// <summary>
    /// Called by the back key. Confirms a message with one button, because its callback may be the only way to
    /// continue.
    /// </summary>
    public override void Close()
    {
        if (!CanClose) return;
        if (_isYesNo) CloseUnanswered();
        else ClickBtnOk();
    }

    /// <summary>Drops the callback for closing, which must not run if the popup is hidden because another screen opens.</summary>
    protected override void OnHide() => OnClosing = null;

    /// <summary>Closes only this popup. Panels that were opened later stay open.</summary>
    private void CloseUnanswered()
    {
        var onClosing = OnClosing;
        OnClosing = null;
        if (IsOpened)
        {
            CloseThis();
            SoundManager.Instance.PlaySound(SoundType.ClickButton);
        }
        onClosing?.Invoke();
    }

    private void Answer(SoundType sound, Action? callback)
    {
        SoundManager.Instance.PlaySound(sound);
        ForceClose();
        callback?.Invoke();
    }
}
