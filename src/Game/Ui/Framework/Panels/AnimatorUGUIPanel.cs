namespace Eightfold;

/// <summary>Panel that opens and closes with a sound and the animation of its <see cref="Appearance"/>.</summary>
public abstract class AnimatorUGUIPanel : MainMenuUGUIBase
{
    private double _seenAt;

    public bool NoOpenSound { get; set; }

    /// <summary>Seconds after opening in which key presses are ignored, because they were meant for the previous panel.</summary>
    protected virtual double SecondsToSee => 0.5;

    /// <summary>Whether the input delay after opening is over. It runs in real time, also while a battle is paused.</summary>
    protected bool IsSeen => World.Time.RealNow >= _seenAt;

    public override void Open()
    {
        if (IsOpened) return;
        if (!NoOpenSound) SoundManager.Instance.PlayAudioSE(TypeSoundSE.ShowPopUp);
        // Reverses a closing animation that is still playing.
        if (Object.Get<Appearance>() is { IsHiding: true } motion) motion.Show();
        Introduce();
        Appear();
    }

    public override void Close()
    {
        if (!IsOpened || !CanClose) return;
        MainMenuCanvas.Instance?.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClickButton);
    }

    public override void ClosePanelOnly()
    {
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.HidePopUp);
        if (Object.Get<Appearance>() is not { } motion)
        {
            CloseNotPlayAnimation();
            return;
        }
        IsOpened = false;
        motion.Hide(HasLeft);
    }

    /// <summary>Restarts the input delay, because the panel has opened or its content has changed.</summary>
    protected void Introduce()
    {
        _seenAt = World.Time.RealNow + SecondsToSee;
        World.Pointers.Focus.OnWindowShown(Object, SecondsToSee);
    }
}
