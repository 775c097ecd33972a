using System.Numerics;

namespace Eightfold;

/// <summary>Beam that deals damage along its whole length, which may change in each frame.</summary>
public sealed class DamageBeam : SceneComponent
{
    /// <summary>Length by which the hitbox extends beyond both ends of the visible beam.</summary>
    private const float HitboxMargin = 0.5f;

    /// <summary>Maximum length of the beam.</summary>
    private const float MaxLength = 40;

    private BoxCollider? _hitbox;

    public List<LineRenderer> Lines { get; } = [];

    /// <summary>Effect at the end of the beam.</summary>
    public Transform? Tip { get; set; }

    /// <summary>Shows the beam from a position to the first ground in its direction.</summary>
    /// <param name="angle">In degrees, counterclockwise from the right.</param>
    public void Show(Vector2 from, float angle)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        var direction = new Vector2(cos, sin);
        var length = World.Collisions.Raycast(from, direction, MaxLength, out var hit, GameManager.LayerGroundPlatformMask, includeTriggers: false)
            ? Vector2.Distance(from, hit.Point)
            : MaxLength;
        Transform.Teleport(new Vector3(from, 0));
        Transform.LocalEuler = new Vector3(0, 0, angle);
        foreach (var line in Lines) line.Points[1] = new Vector2(length, 0);
        if (Tip.OrNull() is { } tip) tip.LocalPosition = new Vector3(length, 0, 0);
        SetHitboxLength(length);
    }

    public void SetHitboxLength(float beamLength)
    {
        if (_hitbox.OrNull() is not { } hitbox) return;
        (hitbox.Size, hitbox.Offset) = (hitbox.Size with { X = beamLength + 2 * HitboxMargin }, hitbox.Offset with { X = beamLength / 2 });
    }

    protected override void OnCreated()
    {
        _hitbox = Object.Get<BoxCollider>();
        foreach (var line in Lines) line.Points.AddRange([Vector2.Zero, Vector2.Zero]);
    }
}
