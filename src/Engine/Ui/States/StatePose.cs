using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Moves and swells its object by the state of the control. Written as "x y scale": "0 -5 1" gives way by 5.</summary>
public sealed class StatePose : StateLook
{
    private static readonly Vector3 Still = Vector3.UnitZ;

    private Vector3 _from = Still;
    private Vector3 _to = Still;
    private Vector3 _shown = Still;

    /// <summary>While a toggle is off.</summary>
    public Vector3? Off { get; set; }
    public Vector3? Hovered { get; set; }
    public Vector3? Pressed { get; set; }
    public Vector3? Disabled { get; set; }

    protected override bool Aim(Control control)
    {
        var to = Pick(control, Off, Hovered, Pressed, Disabled) ?? Still;
        if (to == _to) return false;
        (_from, _to) = (_shown, to);
        return true;
    }

    protected override void Blend(float share)
    {
        _shown = Vector3.Lerp(_from, _to, share);
        (Rect.Offset, Rect.Swelling) = (new Vector2(_shown.X, _shown.Y), _shown.Z);
    }
}
