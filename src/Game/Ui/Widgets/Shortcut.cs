namespace Eightfold;

/// <summary>A key that presses its button, wherever a pointer could press it too.</summary>
public sealed class Shortcut : SceneComponent
{
    private Button _button = null!;

    public Key Key { get; set; }

    protected override void OnCreated() => _button = Object.Get<Button>()!;

    protected override void OnEveryFrame()
    {
        if (World.Input.WentDown(Key) && !World.Input.IsTyping && IsWithinReach(_button)) _button.Click();
    }

    /// <summary>It can be pressed, and nothing lies over it.</summary>
    internal static bool IsWithinReach(Button button)
    {
        if (!button.Reacts || button.Object.Get<Image>()!.Canvas.OrNull() is not { } canvas) return false;
        var top = World.Pointers.At(canvas.Camera.ToScreen(button.Rect.Area.Under(button.Rect.ToPlane).Center));
        return top.OrNull()?.Object.GetInParents<Button>() == button;
    }
}
