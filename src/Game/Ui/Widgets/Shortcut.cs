namespace Eightfold;

/// <summary>A key that presses its button, wherever a pointer could press it too.</summary>
public sealed class Shortcut : SceneComponent
{
    private Button _button = null!;
    private Image _image = null!;

    public Key Key { get; set; }

    protected override void OnCreated() => (_button, _image) = (Object.Get<Button>()!, Object.Get<Image>()!);

    protected override void OnEveryFrame()
    {
        if (!World.Input.WentDown(Key) || World.Input.IsTyping || !_button.Reacts) return;
        var top = World.Pointers.At(_image.Canvas!.Camera.ToScreen(Rect.Area.Under(Rect.ToPlane).Center));
        if (top.OrNull()?.Object.GetInParents<Button>() == _button) _button.Click();
    }
}
