using System.Numerics;

namespace Eightfold;

/// <summary>What a hero who fights by himself sees of a battle.</summary>
internal sealed class PlayerEyes(PlayerController player)
{
    private const float Ahead = 0.9f;

    /// <summary>From his middle to where no jump leads.</summary>
    private const float JumpHeight = 2;

    /// <summary>The nearest enemy that can be struck, or null.</summary>
    [return: AliveOrNull]
    public EnemyController? FindEnemy(IReadOnlyList<EnemyController> enemies)
    {
        EnemyController? nearest = null;
        var least = float.PositiveInfinity;
        for (var i = 0; i < enemies.Count; i++)
        {
            if (!enemies[i].CanHurt || !enemies[i].CanBeInSight) continue;
            var distance = Vector2.DistanceSquared(enemies[i].Position2D, player.Position2D);
            if (distance < least) (least, nearest) = (distance, enemies[i]);
        }
        return nearest;
    }

    public bool HasRoom(int side) => !player.CheckNearGround(new Vector2(side, 0), Ahead);

    /// <summary>Something is in his way that he can jump onto.</summary>
    public bool SeesStep(int side) => !HasRoom(side) && !World.Collisions.Ray(
        player.Middle + new Vector2(0, JumpHeight), new Vector2(side, 0), Ahead, out _, GameManager.LayerGroundMask);
}
