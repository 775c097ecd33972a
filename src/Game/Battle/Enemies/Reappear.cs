using System.Numerics;

namespace Eightfold;

/// <summary>Moves a vanished unit to another position, facing its target. Over a hole, a unit that can't fly stays where it is.</summary>
public sealed class Reappear : AttackAction
{
    /// <summary>Minimum distance from a wall.</summary>
    private const float WallMargin = 0.5f;

    public ReappearPosition Destination { get; set; }

    /// <summary>Distance from the previous position, the target or the wall, depending on <see cref="Destination"/>.</summary>
    public float Distance { get; set; } = 5;

    /// <summary>Free distance that the unit needs behind it to move away from its target. It grows with the size of elites.</summary>
    public float MinFreeSpace { get; set; } = 9;

    protected internal override void Execute(AttackRunner attack)
    {
        var unit = attack.Unit;
        var (left, right) = Terrain.FindWalls(unit);
        var (position, halfWidth) = (unit.Position2D, unit.Links.GroundCollider.Size.X * unit.Transform.LocalScale.X / 2);
        position.X = Destination switch
        {
            ReappearPosition.Middle => (left + right) / 2,
            ReappearPosition.FarWall => position.X > (left + right) / 2 ? left + Distance : right - Distance,
            ReappearPosition.InFront when attack.Target.OrNull() is { } opponent => opponent.Position2D.X + Distance * opponent.Movement.FacingDirection,
            ReappearPosition.Behind when attack.Target.OrNull() is { } opponent =>
                Terrain.PositionBehind(opponent, Distance, left + halfWidth, right - halfWidth),
            _ => GetXAwayFromTarget(unit, attack.Target),
        };
        position.X = Math.Max(left + halfWidth, Math.Min(position.X, right - halfWidth));
        if (Terrain.FindGround(position + Vector2.UnitY, out var ground))
            position = ground.Point + new Vector2(0, UnitMovement.SkinWidth);
        else if (!unit.IsFlyingCharacter) position = unit.Position2D;
        unit.SetPosition(new Vector3(position, 0));
        if (attack.Target.OrNull() is { } target) unit.SetFacingLeft(target.Position2D.X < position.X);
    }

    private float GetXAwayFromTarget(BaseCharacterController unit, BaseCharacterController? opponent)
    {
        var awayDirection = opponent.OrNull()?.Position2D.X > unit.Position2D.X ? -1 : 1;
        var (spaceBehind, spaceTowardsTarget) = (FreeSpace(unit, awayDirection), FreeSpace(unit, -awayDirection));
        return unit.Position2D.X
            + (spaceBehind < MinFreeSpaceFor(unit)
                && spaceTowardsTarget > spaceBehind ? -awayDirection * Math.Min(Distance, spaceTowardsTarget)
                    : awayDirection * Math.Min(Distance, spaceBehind));
    }

    private float MinFreeSpaceFor(BaseCharacterController unit) => MinFreeSpace * unit.Transform.LocalScale.X;

    /// <summary>Returns the free distance to one side.</summary>
    private float FreeSpace(BaseCharacterController unit, int direction) =>
        World.Collisions.Raycast(unit.Middle, new Vector2(direction, 0), Math.Max(MinFreeSpaceFor(unit), Distance) + WallMargin, out var wall,
            GameManager.LayerGroundMask, includeTriggers: false)
            ? Math.Max(0, wall.Distance - WallMargin) : float.PositiveInfinity;
}

public enum ReappearPosition
{
    /// <summary>Further away from the target, or past it if a wall is too close.</summary>
    Away,

    /// <summary>The centre of the arena.</summary>
    Middle,

    /// <summary>Near the wall on the other side of the arena.</summary>
    FarWall,

    /// <summary>In front of the target, as far as walls allow.</summary>
    InFront,

    /// <summary>Behind the target's back.</summary>
    Behind,
}
