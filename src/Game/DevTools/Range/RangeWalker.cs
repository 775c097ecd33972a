using System.Numerics;

namespace Eightfold;

/// <summary>
/// Moves a unit of the range through its map: over slopes, against walls, up through platforms and down holes. It stands
/// on the object of the unit's collider.
/// </summary>
public sealed class RangeWalker : SceneComponent
{
    /// <summary>What units keep from all that is solid.</summary>
    private const float Gap = 0.01f;

    /// <summary>The rise of the steepest slope that can be walked, for each unit ahead.</summary>
    private const float Steepest = 1.2f;

    private const float FastestFall = 26;

    /// <summary>Who falls deeper has missed the ground.</summary>
    private const float Lowest = -9;

    private readonly Hit[] _hits = new Hit[4];
    private Vector2 _floor = Vector2.UnitY;
    private Collider _collider = null!;
    private int _ground;
    private int _floors;

    [FromTemplate] private Skeleton Body { get; set; } = null!;

    public Vector2 Velocity;

    /// <summary>In units a second squared.</summary>
    public float Gravity { get; set; } = 46;

    public bool IsGrounded { get; private set; }

    public bool IsLeft { get; private set; }

    /// <summary>Where it stood last.</summary>
    public Vector3 LastGround { get; private set; }

    /// <summary>It comes down to the ground, at this speed.</summary>
    public event Action<float>? Landed;

    /// <summary>It fell into a hole, and stands again where it last stood.</summary>
    public event Action? Lost;

    public void Face(float side)
    {
        if (side == 0 || side < 0 == IsLeft) return;
        IsLeft = side < 0;
        Transform.LocalRotation = IsLeft ? Rotations.HalfTurn : Quaternion.Identity;
    }

    public void Jump(float speed)
    {
        Velocity.Y = speed;
        IsGrounded = false;
    }

    /// <summary>Lets it fall through the platform that it stands on: whoever is inside of one isn't held.</summary>
    public void Drop()
    {
        if (!IsGrounded || Meets(-Vector2.UnitY, 3 * Gap, _ground, out _)) return;
        Move(0, -3 * Gap);
        IsGrounded = false;
    }

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>()!;
        _ground = World.Collisions.Layers.Mask("Ground");
        _floors = World.Collisions.Layers.Mask("Ground", "Platform");
    }

    protected override void OnFixedStep()
    {
        var delta = World.Time.Delta;
        if (IsGrounded) Walk(Velocity.X * delta);
        else
        {
            Velocity.Y = Math.Max(Velocity.Y - Gravity * delta, -FastestFall);
            Slide(Velocity.X * delta);
            Fly(Velocity.Y * delta);
            if (Transform.Position.Y < Lowest) Return();
        }
    }

    /// <summary>Feet find the slope over a few frames.</summary>
    protected override void OnEveryFrame()
    {
        var slope = IsGrounded ? -_floor.X / _floor.Y * (IsLeft ? -1 : 1) : 0;
        Body.Slope += (slope - Body.Slope) * 0.3f;
    }

    /// <summary>Steps up as high as a slope may rise, ahead, and down again: so it keeps to the ground uphill and downhill.</summary>
    private void Walk(float way)
    {
        var rise = MathF.Abs(way) * Steepest + Gap;
        var lift = Meets(Vector2.UnitY, rise + Gap, _ground, out var above) ? Math.Max(0, above.Distance - Gap) : rise;
        Move(0, lift);
        Slide(way);
        IsGrounded = Meets(-Vector2.UnitY, lift + rise + Gap, _floors, out var below);
        Move(0, IsGrounded ? Gap - below.Distance : -lift);
        if (IsGrounded) StandOn(below);
        else Velocity.Y = 0;
    }

    private void Slide(float way)
    {
        if (way == 0) return;
        var free = MathF.Abs(way);
        if (Meets(new Vector2(way, 0), free + Gap, _ground, out var wall))
        {
            free = Math.Clamp(wall.Distance - Gap, 0, free);
            if (free == 0) Velocity.X = 0;
        }
        Move(MathF.CopySign(free, way), 0);
    }

    private void Fly(float way)
    {
        var isFalling = way <= 0;
        if (!Meets(new Vector2(0, way), MathF.Abs(way) + Gap, isFalling ? _floors : _ground, out var hit))
        {
            Move(0, way);
            return;
        }
        Move(0, MathF.CopySign(Math.Max(0, hit.Distance - Gap), way));
        var speed = -Velocity.Y;
        Velocity.Y = 0;
        if (!isFalling) return;
        IsGrounded = true;
        StandOn(hit);
        Landed?.Invoke(speed);
    }

    private void Return()
    {
        Transform.Place(LastGround - new Vector3(IsLeft ? -1 : 1, 0, 0));
        Velocity = Vector2.Zero;
        Lost?.Invoke();
    }

    private void StandOn(in Hit ground) => (_floor, LastGround) = (ground.Normal, Transform.Position);

    /// <summary>The first solid thing on the way; a platform that the unit is still inside of doesn't count.</summary>
    private bool Meets(Vector2 way, float length, int layers, out Hit first)
    {
        var count = World.Collisions.Sweep(_collider, way, length, _hits, layers);
        foreach (var hit in _hits.AsSpan(0, count))
        {
            first = hit;
            if (!hit.Collider.IsOneWay || hit.Distance > 0) return true;
        }
        first = default;
        return false;
    }

    private void Move(float x, float y) => Transform.Position += new Vector3(x, y, 0);
}
