namespace Eightfold;

/// <summary>
/// A key that presses its button or switches its toggle, wherever a pointer could do it too. Enter leaves it to who goes from button
/// to button by the arrow keys which one he means.
/// </summary>
public sealed class Shortcut : SceneComponent
{
    private Control _control = null!;
    private Action _press = null!;

    public Key Key { get; set; }

    protected override void OnCreated()
    {
        _control = Object.Get<Control>()!;
        _press = Object.Get<Toggle>() is { } toggle ? () => toggle.On = !toggle.On : Object.Get<Button>()!.Click;
    }

    protected override void OnEveryFrame()
    {
        if (!World.Input.WentDown(Key) || World.Input.IsTyping || Key == Key.Enter && World.Pointers.Focus.IsShown) return;
        if (IsWithinReach(_control) && World.Input.Take(Key)) _press();
    }

    /// <summary>It can be pressed, nothing lies over it, and it hasn't just come in with a popup.</summary>
    internal static bool IsWithinReach(Control control)
    {
        if (!control.Reacts || control.Object.GetInParents<AnimatorUGUIPanel>() is { IsSeen: false } || control.Object.GetInParents<Canvas>() is not { } canvas) return false;
        var top = World.Pointers.At(canvas.Camera.ToScreen(control.Rect.Area.Under(control.Rect.ToPlane).Center));
        return top.OrNull()?.Object.GetInParents<Control>() == control;
    }
}
