using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Leads one property from where it is to a value.</summary>
internal sealed class PropertyTween(
    SceneObject owner, object target, TweenProperty property, Vector4 to, float seconds, Toward toward = Toward.Value) : Tween(owner)
{
    private Vector4 _from;
    private Vector4 _to = to;
    private bool _knowsFrom;
    private bool _knowsTo;

    private protected override float Length => seconds;

    public override Tween From(Vector4 value)
    {
        (_from, _knowsFrom) = (value, true);
        property.Write(target, value);
        return this;
    }

    private protected override void Begin()
    {
        if (!_knowsFrom) (_from, _knowsFrom) = (property.Read(target), true);
        if (_knowsTo) return;
        _knowsTo = true;
        if (toward == Toward.Offset) _to += _from;
        if (toward == Toward.Angle) _to = new Vector4(Near(_to.X, _from.X), Near(_to.Y, _from.Y), Near(_to.Z, _from.Z), 0);
    }

    private protected override void Show(float share) => property.Write(target, _from + (_to - _from) * share);

    /// <summary>The same angle, less than half a turn away.</summary>
    private static float Near(float angle, float from) => from + MathF.IEEERemainder(angle - from, 360);
}

/// <summary>What the goal of a tween means.</summary>
internal enum Toward : byte { Value, Offset, Angle }
