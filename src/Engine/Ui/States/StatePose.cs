using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Offsets and scales its object with the state of the control. Values are "x y scale": "0 -5 1" moves it down by 5.</summary>
public sealed class StatePose : StateVisual
{
    private static readonly Vector3 Neutral = Vector3.UnitZ;

    private Vector3 _from = Neutral;
    private Vector3 _to = Neutral;
    private Vector3 _current = Neutral;

    /// <summary>Offset and scale while a toggle is off.</summary>
    public Vector3? Off { get; set; }
    public Vector3? Hovered { get; set; }
    public Vector3? Pressed { get; set; }
    public Vector3? Disabled { get; set; }

    protected override bool SetTarget(Control control)
    {
        var to = Pick(control, Off, Hovered, Pressed, Disabled) ?? Neutral;
        if (to == _to) return false;
        (_from, _to) = (_current, to);
        return true;
    }

    protected override void ShowTransition(float progress)
    {
        _current = Vector3.Lerp(_from, _to, progress);
        (Rect.ExtraOffset, Rect.ExtraScale) = (new Vector2(_current.X, _current.Y), _current.Z);
    }
}
