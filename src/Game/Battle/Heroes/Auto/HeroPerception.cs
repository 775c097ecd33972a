using System.Numerics;

namespace Eightfold;

/// <summary>Finds targets and free space around a hero in auto-play.</summary>
internal sealed class HeroPerception(PlayerController hero)
{
    /// <summary>Minimum distance to a wall at which the hero has space to move.</summary>
    private const float WallDistance = 0.9f;

    /// <summary>Maximum height difference at which an enemy counts as close.</summary>
    private const float MaxHeightDifference = 3;

    /// <summary>Factor for vertical distances in the search for the nearest enemy.</summary>
    private const float VerticalDistanceFactor = 2;

    /// <summary>Minimum distance by which another enemy has to be nearer than the current target to replace it.</summary>
    private const float TargetSwitchDistance = 1.5f;

    private BaseCharacterController? _currentTarget;

    /// <summary>Returns the nearest enemy that can be attacked, or null.</summary>
    [return: AliveOrNull]
    public BaseCharacterController? FindEnemy(IReadOnlyList<BaseCharacterController> enemies)
    {
        BaseCharacterController? nearest = null;
        var minDistance = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            if (!CanBeTarget(enemies[i]) || !enemies[i].CanBeTargeted) continue;
            var offset = enemies[i].Position2D - hero.Position2D;
            var distance = (offset * new Vector2(1, VerticalDistanceFactor)).Length() - (enemies[i] == _currentTarget ? TargetSwitchDistance : 0);
            if (distance < minDistance) (minDistance, nearest) = (distance, enemies[i]);
        }
        return _currentTarget = nearest;
    }

    /// <summary>Returns the number of enemies within a distance.</summary>
    public int CountEnemies(IReadOnlyList<BaseCharacterController> enemies, float distance)
    {
        var count = 0;
        for (var i = 0; i < enemies.Count; i++)
            if (CanBeTarget(enemies[i]) && Vector2.Distance(enemies[i].Position2D, hero.Position2D) < distance)
                count++;
        return count;
    }

    /// <summary>
    /// Returns the horizontal distance to the nearest enemy after a move to one side. The move ends at walls; there is no
    /// space if it ends over a hole. Negative offsets lead to the left.
    /// </summary>
    public float GetSpaceAfterMove(IReadOnlyList<BaseCharacterController> enemies, float offset)
    {
        offset = StopAtWall(offset);
        if (offset != 0 && IsHoleAt(offset)) return 0;
        var space = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            var (x, y) = (enemies[i].Position2D.X - hero.Position2D.X, enemies[i].Position2D.Y - hero.Position2D.Y);
            if (CanBeTarget(enemies[i]) && MathF.Abs(y) < MaxHeightDifference) space = Math.Min(space, MathF.Abs(x - offset));
        }
        return space;
    }

    /// <summary>Whether no ground blocks the line to a target.</summary>
    public bool HasLineOfSight(BaseCharacterController target)
    {
        var offset = target.Middle - hero.Middle;
        return !World.Collisions.Raycast(hero.Middle, offset, offset.Length(), out _, GameManager.LayerGroundMask, includeTriggers: false);
    }

    /// <summary>Whether there is neither a wall nor a hole next to the hero.</summary>
    public bool HasSpace(int side) => !hero.IsGroundWithin(new Vector2(side, 0), WallDistance) && !IsHoleAt(side * WallDistance);

    private float StopAtWall(float offset) => offset != 0
        && World.Collisions.Raycast(hero.Middle, new Vector2(offset, 0), MathF.Abs(offset) + WallDistance, out var wall, GameManager.LayerGroundMask,
            includeTriggers: false)
        ? MathF.CopySign(Math.Max(0, wall.Distance - WallDistance), offset) : offset;

    private bool IsHoleAt(float offset) => Holes.IsBelow(hero.Middle + new Vector2(offset, 0));

    /// <summary>
    /// Whether an enemy can be a target. An opponent's hero only has to be alive and able to act. Any other enemy also
    /// has to be vulnerable at the moment, and not protected by others.
    /// </summary>
    private static bool CanBeTarget(BaseCharacterController enemy) =>
        enemy.OrNull() is PlayerController { State: var state } ? state is { IsControlled: true, IsDead: false } : enemy.CanLoseHealth && enemy.CanBeTargeted;
}
