using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shakes an object with decreasing strength. The object may move at the same time.</summary>
internal sealed class ShakeTween(Transform transform, Vector3 strength, float seconds) : Tween(transform.Object)
{
    private Vector3 _offset;

    private protected override float LoopDuration => seconds;

    private protected override void Apply(float fraction)
    {
        var time = fraction * seconds;
        var swing = new Vector3(MathF.Sin(time * 71), MathF.Sin(time * 83 + 1), MathF.Sin(time * 97 + 2));
        SetOffset(fraction > 0 ? strength * swing * (1 - fraction) : Vector3.Zero);
    }

    private protected override void OnKilled() => SetOffset(Vector3.Zero);

    private void SetOffset(Vector3 offset)
    {
        var change = offset - _offset;
        // The position of a UI element may be controlled by a layout.
        if (transform is UiTransform element) element.ExtraOffset += new Vector2(change.X, change.Y);
        else transform.LocalPosition += change;
        _offset = offset;
    }
}
