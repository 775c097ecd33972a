using System.Numerics;

namespace Eightfold;

/// <summary>Moves a unit that has jumped out of view to the ground below its target, where it will land.</summary>
public sealed class LandOnTarget : AttackAction
{
    /// <summary>Minimum distance from a wall.</summary>
    public float WallMargin { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Target.OrNull() is not { State.IsDead: false } target) return;
        var (position, (left, right)) = (target.Position2D, Terrain.FindWalls(attack.Unit));
        if (right - left > 2 * WallMargin) position.X = Math.Clamp(position.X, left + WallMargin, right - WallMargin);
        if (Terrain.FindGround(position + Vector2.UnitY, out var ground, includePlatforms: false))
            position = ground.Point + new Vector2(0, UnitMovement.SkinWidth);
        attack.Unit.SetPosition(new Vector3(position, 0));
    }
}
