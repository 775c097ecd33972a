namespace Eightfold;

/// <summary>Panel that opens and closes with a sound and the animation of its <see cref="ShowHideAnimation"/>.</summary>
public abstract class AnimatedPanel : MenuPanel
{
    private double _inputDelayEnd;

    public bool OpensSilently { get; set; }

    /// <summary>Seconds after opening in which key presses are ignored, because the player may have meant them for the previous panel.</summary>
    protected virtual double InputDelaySeconds => 0.5;

    /// <summary>Whether the input delay after opening is over. It runs in real time, also while a battle is paused.</summary>
    protected bool IsInputDelayOver => World.Time.UnscaledNow >= _inputDelayEnd;

    public override void Open()
    {
        if (IsOpened) return;
        if (!OpensSilently) SoundManager.Instance.PlaySound(SoundType.ShowPopUp);
        // Reverses a closing animation that is still playing.
        if (Object.Get<ShowHideAnimation>() is { IsHiding: true } animation) animation.Show();
        RestartInputDelay();
        Activate();
    }

    public override void Close()
    {
        if (!IsOpened || !CanClose) return;
        MainMenuCanvas.Instance?.Panels.CloseCurrent();
        SoundManager.Instance.PlaySound(SoundType.ClickButton);
    }

    public override void HideWithAnimation()
    {
        SoundManager.Instance.PlaySound(SoundType.HidePopUp);
        if (Object.Get<ShowHideAnimation>() is not { } animation)
        {
            CloseInstantly();
            return;
        }
        IsOpened = false;
        animation.Hide(FinishClosing);
    }

    /// <summary>Lets the player type into a text field as soon as the input delay is over.</summary>
    protected void FocusAfterInputDelay(InputField field) => After(Wait.RealSeconds((float)InputDelaySeconds), field.Focus);

    /// <summary>Restarts the input delay, because the panel has opened or its content has changed.</summary>
    protected void RestartInputDelay()
    {
        _inputDelayEnd = World.Time.UnscaledNow + InputDelaySeconds;
        World.Pointers.Focus.OnWindowShown(Object, InputDelaySeconds);
    }
}
