using System.Numerics;

namespace Eightfold;

/// <summary>Barrier that rises from the ground or out of a wall, and retracts later. Units that stand in its way are pushed aside.</summary>
public sealed class ArenaBarrier : SceneComponent
{
    /// <summary>Gap between the barrier and a unit that it has pushed aside, in addition to half the unit's width.</summary>
    private const float PushMargin = 0.05f;

    /// <summary>Length of the barrier at its original scale.</summary>
    private const float DefaultLength = 4.8f;

    /// <summary>Half the width of the gate's base, and the maximum height of a slope below it.</summary>
    private const float HalfBaseWidth = 0.8f, MaxSlopeHeight = 1.6f;

    private static readonly Collider[] OverlapResults = new Collider[32];

    private Collider _collider = null!;
    private int _arenaSide;

    /// <summary>Whether the barrier is horizontal, to close a shaft.</summary>
    public bool IsHorizontal => _collider.Bounds is var wall && wall.Width > wall.Height;

    /// <summary>Plays the clips "appear", "idle" and "disappear".</summary>
    [FromTemplate] private ClipPlayer Look { get; set; } = null!;

    /// <param name="arenaSide">Side of the barrier on which the arena is: −1 or 1. Units are pushed to this side.</param>
    public void SetUp(MapBarrier barrier, int arenaSide)
    {
        _arenaSide = arenaSide;
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(barrier.Degrees));
        if (barrier.Length > 0) Transform.LocalScale *= barrier.Length / DefaultLength;
    }

    public void Show()
    {
        if (!IsHorizontal) SinkIntoSlope();
        Object.ActiveSelf = true;
        Look.Play("appear");
    }

    public void Hide()
    {
        if (!Object.IsActive) return;
        _collider.Enabled = false;
        Look.Play("disappear");
    }

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>()!;
        Look.Ended.Add(clip =>
        {
            if (clip.Name == "appear") Look.Play("idle");
            else Object.ActiveSelf = false;
        }).AddTo(this);
    }

    protected override void OnActivated() => _collider.Enabled = true;

    protected override void OnFixedStep()
    {
        if (Look.Current?.Name != "appear" || !_collider.Enabled) return;
        var wall = _collider.Bounds;
        var count = World.Collisions.OverlapBox(wall.Center, wall.Size, 0, OverlapResults, GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
            if (OverlapResults[i].Unit() is { } unit)
                Push(unit, OverlapResults[i].Bounds, wall);
    }

    /// <summary>Lowers the barrier to the lowest ground below its base. Otherwise, it would float above a slope.</summary>
    private void SinkIntoSlope()
    {
        var position = Transform.Position;
        foreach (var offset in (ReadOnlySpan<float>)[-HalfBaseWidth, HalfBaseWidth])
            if (Terrain.FindGround(Transform.Position.AsVector2() + new Vector2(offset, UnitMovement.SkinWidth), out var ground, MaxSlopeHeight))
                position.Y = Math.Min(position.Y, ground.Point.Y);
        Transform.Position = position;
    }

    private void Push(BaseCharacterController unit, Area body, Area wall)
    {
        var position = unit.Transform.Position;
        if (IsHorizontal)
        {
            unit.SetPosition(position with { Y = position.Y + wall.Min.Y - PushMargin - body.Max.Y });
            return;
        }
        unit.SetPosition(position with { X = wall.Center.X + _arenaSide * (wall.Width / 2 + body.Width + PushMargin) });
        // The ground may be higher at the new position.
        unit.Movement.LiftOutOfGround();
    }
}
