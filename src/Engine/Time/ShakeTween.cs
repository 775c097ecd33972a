using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Trembles about wherever the object stands or goes meanwhile, less and less.</summary>
internal sealed class ShakeTween(Transform transform, Vector3 strength, float seconds) : Tween(transform.Object)
{
    private Vector3 _offset;

    private protected override float Length => seconds;

    private protected override void Show(float share)
    {
        var time = share * seconds;
        var swing = new Vector3(MathF.Sin(time * 71), MathF.Sin(time * 83 + 1), MathF.Sin(time * 97 + 2));
        Push(share > 0 ? strength * swing * (1 - share) : Vector3.Zero);
    }

    private protected override void Leave() => Push(Vector3.Zero);

    private void Push(Vector3 offset)
    {
        var move = offset - _offset;
        // An element's place belongs to its layout.
        if (transform is UiTransform element) element.Offset += new Vector2(move.X, move.Y);
        else transform.LocalPosition += move;
        _offset = offset;
    }
}
