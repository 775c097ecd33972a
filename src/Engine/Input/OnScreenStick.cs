using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A stick under the thumb: pushes one or two actions by how far the finger is from its middle. Without it on screen,
/// their keys do nothing either.
/// </summary>
public sealed class OnScreenStick : SceneComponent, IPressTarget, IDragTarget
{
    private ControlFeed? _horizontal;
    private ControlFeed? _vertical;

    /// <summary>The names of the actions; empty for none.</summary>
    public string Horizontal { get; set; } = "";

    public string Vertical { get; set; } = "";

    /// <summary>The way from the middle to a full push, in units of the canvas.</summary>
    public float Reach { get; set; } = 90;

    /// <summary>Follows the finger, if there is one.</summary>
    [FromTemplate] private SceneObject? Knob { get; set; }

    public void OnPress(Pointer pointer) => Follow(pointer);

    public void OnRelease(Pointer pointer, bool inside) => Push(Vector2.Zero);

    public bool OnDragBegin(Pointer pointer, Vector2 move)
    {
        Follow(pointer);
        return true;
    }

    public void OnDrag(Pointer pointer, Vector2 move) => Follow(pointer);

    public void OnDragEnd(Pointer pointer) => Push(Vector2.Zero);

    protected internal override void OnCreated()
    {
        _horizontal = AddControl(Horizontal);
        _vertical = AddControl(Vertical);
    }

    protected internal override void OnActivated() => SwitchOn(true);

    protected internal override void OnDeactivated()
    {
        SwitchOn(false);
        Push(Vector2.Zero);
    }

    private ControlFeed? AddControl(string action)
    {
        if (action == "") return null;
        var feed = World.Input[action].AddControl();
        Lifetime.Add(feed);
        return feed;
    }

    private void SwitchOn(bool on)
    {
        if (_horizontal is not null) _horizontal.IsOn = on;
        if (_vertical is not null) _vertical.IsOn = on;
    }

    private void Follow(Pointer pointer)
    {
        var finger = Transform.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        var push = (new Vector2(finger.X, finger.Y) - ((UiTransform)Transform).Area.Center) / Reach;
        Push(push.LengthSquared() > 1 ? Vector2.Normalize(push) : push);
    }

    private void Push(Vector2 push)
    {
        if (_horizontal is not null) _horizontal.Value = push.X;
        if (_vertical is not null) _vertical.Value = push.Y;
        if (Knob.OrNull() is { } knob) ((UiTransform)knob.Transform).AnchoredPosition = push * Reach;
    }
}
