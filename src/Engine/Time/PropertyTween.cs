using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Animates one property from its current value to a target value.</summary>
internal sealed class PropertyTween(
    SceneObject owner, object target, TweenProperty property, Vector4 to, float seconds, TweenTarget kind = TweenTarget.Value) : Tween(owner)
{
    private Vector4 _from;
    private Vector4 _to = to;
    private bool _hasFrom;
    private bool _hasTo;

    private protected override float Length => seconds;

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
        if (kind == TweenTarget.Offset) _to += _from;
        if (kind == TweenTarget.Angle) _to = new Vector4(NearestAngle(_to.X, _from.X), NearestAngle(_to.Y, _from.Y), NearestAngle(_to.Z, _from.Z), 0);
    }

    private protected override void Apply(float fraction) => property.Write(target, _from + (_to - _from) * fraction);

    /// <summary>The same angle, less than half a turn away.</summary>
    private static float NearestAngle(float angle, float from) => from + MathF.IEEERemainder(angle - from, 360);
}

/// <summary>
/// How a tween interprets its target value: as an absolute value, relative to the start, or as an angle to reach the
/// short way round.
/// </summary>
internal enum TweenTarget : byte { Value, Offset, Angle }
