using System.Numerics;

namespace Eightfold;

/// <summary>Spawns an object that deals damage by itself: a spike from the ground, a flame, a pool.</summary>
public sealed class Hazard : AttackAction
{
    /// <summary>Maximum distance to the ground below.</summary>
    private const float MaxGroundDistance = 30;

    /// <summary>Maximum height of a slope on which the hazard can be placed. Higher ground counts as a wall.</summary>
    private const float MaxSlopeHeight = 4;

    /// <summary>Spawned objects that move with the unit.</summary>
    private readonly List<PoolHandle> _attachedObjects = [];

    public string Effect { get; set; } = "";

    public HazardPosition Position { get; set; }

    /// <summary>Skeleton part at whose tip the hazard spawns. Empty for the unit's position.</summary>
    public string SkeletonPart { get; set; } = "";

    /// <summary>
    /// Offset from the spawn point, mirrored if the attacker faces left. With <see cref="HazardPosition.Target"/>, it
    /// is mirrored if the target faces left, and ends in front of a wall.
    /// </summary>
    public Vector2 Offset { get; set; }

    /// <summary>For <see cref="HazardPosition.TargetColumn"/>: distance ahead of the unit if there is no target.</summary>
    public float DefaultDistance { get; set; }

    /// <summary>Whether the hazard is placed on the ground below.</summary>
    public bool IsGrounded { get; set; }

    /// <summary>Whether the hazard moves with the unit and ends with the step.</summary>
    public bool IsAttached { get; set; }

    protected internal override void UseCostumeEffects(Func<string, int, string> getPreloadedPath) => Effect = getPreloadedPath(Effect, 1);

    protected internal override void Execute(AttackRunner attack)
    {
        var (unit, targetUnit) = (attack.Unit, Position == HazardPosition.Target ? attack.UpdateTarget() : null);
        var position = Position switch
        {
            HazardPosition.Target when targetUnit.OrNull() is { } target => target.Position2D,
            HazardPosition.TargetColumn when attack.UpdateTarget() is { } target =>
                new Vector2(target.Position2D.X, Math.Min(unit.Position2D.Y, target.Position2D.Y)),
            HazardPosition.TargetColumn => unit.Position2D + new Vector2(DefaultDistance * unit.Movement.FacingDirection, 0),
            HazardPosition.TargetStart => attack.TargetStartPosition,
            _ => SpawnPointOn(unit),
        };
        var reference = targetUnit.OrNull() ?? unit;
        if (Position != HazardPosition.Unit) position += Offset * new Vector2(reference.Movement.FacingDirection, 1);
        // Behind a wall, the player wouldn't see it coming.
        if (targetUnit != null && Offset.X != 0) position.X = Terrain.PositionAhead(targetUnit, Offset.X).X;
        if (IsGrounded && Terrain.FindGround(position + Vector2.UnitY, out var ground, MaxGroundDistance))
        {
            // The position is inside a slope, whose surface is further up, or inside a wall.
            if (ground.Distance == 0) Terrain.FindGround(position + new Vector2(0, MaxSlopeHeight), out ground, includePlatforms: false);
            position.Y = ground.Distance > 0 ? ground.Point.Y : unit.Position2D.Y;
        }
        var hazard = attack.SpawnEffect(Effect, position, reference.State.IsFacingLeft);
        attack.SetDamageOwner(hazard, DamageIndex);
        if (!IsAttached) return;
        hazard.Transform.SetParent(unit.Transform);
        _attachedObjects.Add(new PoolHandle(hazard));
    }

    /// <summary>Keeps the hazard at the moving skeleton part, such as a flame at a mouth.</summary>
    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (SkeletonPart == "") return;
        foreach (var handle in _attachedObjects)
            if (handle.Object is { } instance) instance.Transform.Position = new Vector3(SpawnPointOn(attack.Unit), instance.Transform.Position.Z);
    }

    protected internal override void End(AttackRunner attack)
    {
        foreach (var handle in _attachedObjects) handle.Return();
        _attachedObjects.Clear();
    }

    private Vector2 SpawnPointOn(BaseCharacterController unit) =>
        (unit.SkeletonAnimation.Part(SkeletonPart)?.Tip ?? unit.Position2D)
            + Offset * new Vector2(unit.Movement.FacingDirection, 1) * unit.Transform.LocalScale.X;
}

public enum HazardPosition
{
    Unit,

    /// <summary>The current position of the target.</summary>
    Target,

    /// <summary>The horizontal position of the target, at the height of the attacker, or of the target if that is lower.</summary>
    TargetColumn,

    /// <summary>The position of the target when the step began.</summary>
    TargetStart,
}
