using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Animates one property from its current value to a target value.</summary>
internal sealed class PropertyTween(
    SceneObject owner, object target, TweenProperty property, Vector4 to, float seconds, TweenTargetKind targetKind = TweenTargetKind.Value) : Tween(owner)
{
    private Vector4 _from;
    private Vector4 _to = to;
    private bool _hasFrom;
    private bool _hasTo;

    private protected override float LoopDuration => seconds;

    public override Tween From(Vector4 value)
    {
        (_from, _hasFrom) = (value, true);
        property.Write(target, value);
        return this;
    }

    private protected override void Begin()
    {
        if (!_hasFrom) (_from, _hasFrom) = (property.Read(target), true);
        if (_hasTo) return;
        _hasTo = true;
        if (targetKind == TweenTargetKind.Offset) _to += _from;
        if (targetKind == TweenTargetKind.Angle) _to = new Vector4(NearestAngle(_to.X, _from.X), NearestAngle(_to.Y, _from.Y), NearestAngle(_to.Z, _from.Z), 0);
    }

    private protected override void Apply(float fraction) => property.Write(target, _from + (_to - _from) * fraction);

    /// <summary>Returns the equivalent angle that is at most half a turn away from another one.</summary>
    private static float NearestAngle(float angle, float from) => from + MathF.IEEERemainder(angle - from, 360);
}

/// <summary>
/// Interpretation of a tween's target value: an absolute value, an offset from the start value, or an angle that is
/// reached by the shortest rotation.
/// </summary>
internal enum TweenTargetKind : byte { Value, Offset, Angle }
