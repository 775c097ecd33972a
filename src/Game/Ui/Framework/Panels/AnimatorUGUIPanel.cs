namespace Eightfold;

/// <summary>A panel that comes and goes with a sound, and with the motion of its <see cref="Appearance"/>.</summary>
public abstract class AnimatorUGUIPanel : MainMenuUGUIBase
{
    public bool NoOpenSound { get; set; }

    public override void Open()
    {
        if (IsOpened) return;
        if (!NoOpenSound) SoundManager.Instance.PlayAudioSE(TypeSoundSE.ShowPopUp);
        // On its way out it turns round.
        if (Object.Get<Appearance>() is { IsLeaving: true } motion) motion.Arrive();
        Appear();
    }

    public override void Close()
    {
        if (!IsOpened) return;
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
        motion.Leave(HasLeft);
    }
}
