using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// On-screen thumbstick that controls one or two actions by the distance of the finger from its centre. While the stick
/// is hidden, the keys of these actions don't work either.
/// </summary>
public sealed class OnScreenStick : SceneComponent, IPressTarget, IDragTarget
{
    private OnScreenInput? _horizontal;
    private OnScreenInput? _vertical;

    /// <summary>Name of the action for the horizontal axis; empty for none.</summary>
    public string HorizontalAction { get; set; } = "";

    /// <summary>Name of the action for the vertical axis; empty for none.</summary>
    public string VerticalAction { get; set; } = "";

    /// <summary>Distance from the centre at which the stick is fully pushed, in units of the canvas.</summary>
    public float Radius { get; set; } = 90;

    /// <summary>Object that follows the finger; optional.</summary>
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
        _horizontal = AddControl(HorizontalAction);
        _vertical = AddControl(VerticalAction);
    }

    protected internal override void OnActivated() => SetInputsActive(true);

    protected internal override void OnDeactivated()
    {
        SetInputsActive(false);
        Push(Vector2.Zero);
    }

    private OnScreenInput? AddControl(string action)
    {
        if (action == "") return null;
        var input = World.Input[action].AddControl();
        Lifetime.Add(input);
        return input;
    }

    private void SetInputsActive(bool isActive)
    {
        if (_horizontal is not null) _horizontal.IsAvailable = isActive;
        if (_vertical is not null) _vertical.IsAvailable = isActive;
    }

    private void Follow(Pointer pointer)
    {
        var finger = Transform.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0));
        var push = (new Vector2(finger.X, finger.Y) - ((UiTransform)Transform).Area.Center) / Radius;
        Push(push.LengthSquared() > 1 ? Vector2.Normalize(push) : push);
    }

    private void Push(Vector2 push)
    {
        if (_horizontal is not null) _horizontal.Value = push.X;
        if (_vertical is not null) _vertical.Value = push.Y;
        if (Knob.OrNull() is { } knob) ((UiTransform)knob.Transform).AnchoredPosition = push * Radius;
    }
}
