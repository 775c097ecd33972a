namespace Eightfold;

/// <summary>A panel that is there and gone at once.</summary>
public class ModuleNonAnimatorPanel : MainMenuUGUIBase
{
    public override void Open()
    {
        if (IsOpened) return;
        // Who still runs when his battle is over isn't led on from its result by that.
        World.Pointers.Focus.OnWindowShown(Object, seconds: 0);
        Appear();
    }

    public override void Close()
    {
        if (!IsOpened || !CanClose || MainMenuCanvas.Instance is not { } canvas) return;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.HidePopUp);
        canvas.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
    }

    public override void ClosePanelOnly() => CloseNotPlayAnimation();
}
