using System.Numerics;

namespace Eightfold;

/// <summary>Finds targets and free space around a hero in auto-play.</summary>
internal sealed class PlayerEyes(PlayerController player)
{
    /// <summary>Distance to a wall below which the hero has no space to move.</summary>
    private const float Ahead = 0.9f;

    /// <summary>Height difference above which an enemy doesn't count as close.</summary>
    private const float High = 3;

    /// <summary>Factor for vertical distances when searching for the nearest enemy.</summary>
    private const float Climb = 2;

    /// <summary>Distance by which another enemy has to be nearer than the current target to replace it.</summary>
    private const float Loyalty = 1.5f;

    private BaseCharacterController? _enemy;

    /// <summary>Returns the nearest enemy that can be attacked, or null.</summary>
    [return: AliveOrNull]
    public BaseCharacterController? FindEnemy(IReadOnlyList<BaseCharacterController> enemies)
    {
        BaseCharacterController? nearest = null;
        var least = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            if (!IsThere(enemies[i]) || !enemies[i].CanBeInSight) continue;
            var way = enemies[i].Position2D - player.Position2D;
            var distance = (way * new Vector2(1, Climb)).Length() - (enemies[i] == _enemy ? Loyalty : 0);
            if (distance < least) (least, nearest) = (distance, enemies[i]);
        }
        return _enemy = nearest;
    }

    /// <summary>Returns the number of enemies within a distance.</summary>
    public int Count(IReadOnlyList<BaseCharacterController> enemies, float distance)
    {
        var count = 0;
        for (var i = 0; i < enemies.Count; i++)
            if (IsThere(enemies[i]) && Vector2.Distance(enemies[i].Position2D, player.Position2D) < distance)
                count++;
        return count;
    }

    /// <summary>Returns the distance to the nearest enemy after a horizontal move, which ends at walls. Negative offsets lead to the left.</summary>
    public float RoomAt(IReadOnlyList<BaseCharacterController> enemies, float way)
    {
        if (way != 0
            && World.Collisions.Raycast(player.Middle, new Vector2(way, 0), MathF.Abs(way) + Ahead, out var wall, GameManager.LayerGroundMask, triggers: false))
            way = MathF.CopySign(Math.Max(0, wall.Distance - Ahead), way);
        var room = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            var (x, y) = (enemies[i].Position2D.X - player.Position2D.X, enemies[i].Position2D.Y - player.Position2D.Y);
            if (IsThere(enemies[i]) && MathF.Abs(y) < High) room = Math.Min(room, MathF.Abs(x - way));
        }
        return room;
    }

    /// <summary>Whether no ground blocks the line to a target.</summary>
    public bool HasFreeLine(BaseCharacterController other)
    {
        var way = other.Middle - player.Middle;
        return !World.Collisions.Raycast(player.Middle, way, way.Length(), out _, GameManager.LayerGroundMask, triggers: false);
    }

    public bool HasRoom(int side) => !player.CheckNearGround(new Vector2(side, 0), Ahead);

    /// <summary>Whether an enemy counts as present. A hero who can't be hurt for a moment still does.</summary>
    private static bool IsThere(BaseCharacterController enemy) =>
        enemy.OrNull() is PlayerController { State: var state } ? state is { IsControl: true, IsDead: false } : enemy.CanHurt;
}
