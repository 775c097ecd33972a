using System.Numerics;

namespace Eightfold;

/// <summary>Moves its object slightly with the pointer, and a little by itself. A camera that follows the object creates a parallax effect.</summary>
public sealed class PointerParallax : SceneComponent
{
    private Vector2 _startPosition;

    /// <summary>Offset while the pointer is at the edge of the window.</summary>
    public Vector2 MaxOffset { get; set; } = new(0.4f, 0.15f);

    /// <summary>Amplitude of the movement that is independent of the pointer.</summary>
    public Vector2 IdleAmplitude { get; set; } = new(0.12f, 0.05f);

    protected override void OnCreated() => _startPosition = Transform.LocalPosition.AsVector2();

    protected override void OnEveryFrame()
    {
        var time = (float)(World.Time.UnscaledNow % 3600);
        var idleOffset = new Vector2(MathF.Sin(time * 0.21f), MathF.Sin(time * 0.34f)) * IdleAmplitude;
        Transform.LocalPosition = new Vector3(_startPosition + PointerPosition * MaxOffset + idleOffset, 0);
    }

    /// <summary>Position of the pointer in the window, from −1 to 1 with y upwards. The centre until the pointer has been used.</summary>
    private static Vector2 PointerPosition
    {
        get
        {
            var position = World.Input.Pointers[0].Position;
            if (position == Vector2.Zero) return Vector2.Zero;
            var normalized = Vector2.Clamp(position / World.Painter.WindowSize, Vector2.Zero, Vector2.One) * 2 - Vector2.One;
            return normalized with { Y = -normalized.Y };
        }
    }
}
