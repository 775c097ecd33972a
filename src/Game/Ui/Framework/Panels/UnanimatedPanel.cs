namespace Eightfold;

/// <summary>Panel that opens and closes without animation.</summary>
public class UnanimatedPanel : MenuPanel
{
    public override void Open()
    {
        if (IsOpened) return;
        // A direction key that is still held from the battle mustn't move the focus on its result screen.
        World.Pointers.Focus.OnWindowShown(Object, seconds: 0);
        Activate();
    }

    public override void Close()
    {
        if (!IsOpened || !CanClose || MainMenuCanvas.Instance is not { } canvas) return;
        SoundManager.Instance.PlaySound(SoundType.HidePopUp);
        canvas.Panels.CloseCurrent();
    }

    public override void HideWithAnimation() => CloseInstantly();
}
