namespace Eightfold;

/// <summary>A panel that comes and goes with a sound, and with the motion of its <see cref="Appearance"/>.</summary>
public abstract class AnimatorUGUIPanel : MainMenuUGUIBase
{
    private double _seenAt;

    public bool NoOpenSound { get; set; }

    /// <summary>Who presses a key meanwhile means what was there before it came.</summary>
    protected virtual double SecondsToSee => 0.5;

    /// <summary>It has been there for a moment, also over a battle that is paused.</summary>
    protected bool IsSeen => World.Time.RealNow >= _seenAt;

    public override void Open()
    {
        if (IsOpened) return;
        if (!NoOpenSound) SoundManager.Instance.PlayAudioSE(TypeSoundSE.ShowPopUp);
        // On its way out it turns round.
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

    /// <summary>There is something else to see on it from now on.</summary>
    protected void Introduce()
    {
        _seenAt = World.Time.RealNow + SecondsToSee;
        World.Pointers.Focus.OnWindowShown(Object, SecondsToSee);
    }
}
