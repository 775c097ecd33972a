using System.Numerics;

namespace Eightfold;

/// <summary>Moves its object slightly with the pointer, and a little by itself. A camera that follows the object creates a parallax effect.</summary>
public sealed class PointerSway : SceneComponent
{
    private Vector2 _home;

    /// <summary>Offset while the pointer is at the edge of the window.</summary>
    public Vector2 Reach { get; set; } = new(0.4f, 0.15f);

    /// <summary>Amplitude of the movement that is independent of the pointer.</summary>
    public Vector2 Wander { get; set; } = new(0.12f, 0.05f);

    protected override void OnCreated() => _home = Transform.LocalPosition.AsVector2();

    protected override void OnEveryFrame()
    {
        var time = (float)(World.Time.RealNow % 3600);
        var wander = new Vector2(MathF.Sin(time * 0.21f), MathF.Sin(time * 0.34f)) * Wander;
        Transform.LocalPosition = new Vector3(_home + Pointed * Reach + wander, 0);
    }

    /// <summary>Position of the pointer in the window, from −1 to 1 with y upwards. The centre until the pointer has been used.</summary>
    private static Vector2 Pointed
    {
        get
        {
            var place = World.Input.Pointers[0].Position;
            if (place == Vector2.Zero) return Vector2.Zero;
            var share = Vector2.Clamp(place / World.Painter.Size, Vector2.Zero, Vector2.One) * 2 - Vector2.One;
            return share with { Y = -share.Y };
        }
    }
}
