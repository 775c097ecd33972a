using System.Numerics;

namespace Eightfold;

/// <summary>Finds targets and free space around a hero in auto-play.</summary>
internal sealed class HeroPerception(PlayerController player)
{
    /// <summary>Distance to a wall below which the hero has no space to move.</summary>
    private const float WallDistance = 0.9f;

    /// <summary>Height difference above which an enemy doesn't count as close.</summary>
    private const float MaxHeightDifference = 3;

    /// <summary>Factor for vertical distances when searching for the nearest enemy.</summary>
    private const float VerticalDistanceFactor = 2;

    /// <summary>Distance by which another enemy has to be nearer than the current target to replace it.</summary>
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
            if (!IsPresent(enemies[i]) || !enemies[i].CanBeInSight) continue;
            var offset = enemies[i].Position2D - player.Position2D;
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
            if (IsPresent(enemies[i]) && Vector2.Distance(enemies[i].Position2D, player.Position2D) < distance)
                count++;
        return count;
    }

    /// <summary>Returns the distance to the nearest enemy after a horizontal move, which ends at walls. Negative offsets lead to the left.</summary>
    public float GetSpaceAfterMove(IReadOnlyList<BaseCharacterController> enemies, float offset)
    {
        if (offset != 0
            && World.Collisions.Raycast(player.Middle, new Vector2(offset, 0), MathF.Abs(offset) + WallDistance, out var wall, GameManager.LayerGroundMask,
                triggers: false))
            offset = MathF.CopySign(Math.Max(0, wall.Distance - WallDistance), offset);
        var space = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            var (x, y) = (enemies[i].Position2D.X - player.Position2D.X, enemies[i].Position2D.Y - player.Position2D.Y);
            if (IsPresent(enemies[i]) && MathF.Abs(y) < MaxHeightDifference) space = Math.Min(space, MathF.Abs(x - offset));
        }
        return space;
    }

    /// <summary>Whether no ground blocks the line to a target.</summary>
    public bool HasLineOfSight(BaseCharacterController target)
    {
        var offset = target.Middle - player.Middle;
        return !World.Collisions.Raycast(player.Middle, offset, offset.Length(), out _, GameManager.LayerGroundMask, triggers: false);
    }

    public bool HasSpace(int side) => !player.CheckNearGround(new Vector2(side, 0), WallDistance);

    /// <summary>Whether an enemy counts as present. A hero who can't be hurt for a moment still does.</summary>
    private static bool IsPresent(BaseCharacterController enemy) =>
        enemy.OrNull() is PlayerController { State: var state } ? state is { IsControlled: true, IsDead: false } : enemy.CanHurt;
}
