using System.Numerics;

namespace Eightfold;

/// <summary>What a hero who fights by himself sees of a battle.</summary>
internal sealed class PlayerEyes(PlayerController player)
{
    private const float Ahead = 0.9f;

    /// <summary>Who is so much higher or lower isn't at his throat.</summary>
    private const float High = 3;

    /// <summary>Whoever is above or below counts as so many times further away.</summary>
    private const float Climb = 2;

    /// <summary>He stays with whom he strikes unless somebody is so much nearer.</summary>
    private const float Loyalty = 1.5f;

    private BaseCharacterController? _enemy;

    /// <summary>The nearest enemy that can be struck, or null.</summary>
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

    /// <summary>How many stand around him.</summary>
    public int Count(IReadOnlyList<BaseCharacterController> enemies, float distance)
    {
        var count = 0;
        for (var i = 0; i < enemies.Count; i++)
            if (IsThere(enemies[i]) && Vector2.Distance(enemies[i].Position2D, player.Position2D) < distance)
                count++;
        return count;
    }

    /// <summary>How far the next one would be if he went so far to the right, or as far as he gets; to the left below 0.</summary>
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

    /// <summary>No ground lies between him and somebody.</summary>
    public bool HasFreeLine(BaseCharacterController other)
    {
        var way = other.Middle - player.Middle;
        return !World.Collisions.Raycast(player.Middle, way, way.Length(), out _, GameManager.LayerGroundMask, triggers: false);
    }

    public bool HasRoom(int side) => !player.CheckNearGround(new Vector2(side, 0), Ahead);

    /// <summary>Another hero can be hurt again in a moment.</summary>
    private static bool IsThere(BaseCharacterController enemy) =>
        enemy.OrNull() is PlayerController { State: var state } ? state is { IsControl: true, IsDead: false } : enemy.CanHurt;
}
