using System.Numerics;

namespace Eightfold;

/// <summary>What the holes of a map do: enemies die in them, heroes of both sides stand again where they came from.</summary>
public sealed class Holes
{
    /// <summary>Who is deeper has missed the ground; the picture ends well above.</summary>
    public const float Bottom = -9;

    /// <summary>So near to a hole nobody is put back.</summary>
    private const float Edge = 0.8f;

    /// <summary>So far from its barriers somebody stands in an arena.</summary>
    private const float Inside = 1;

    /// <summary>The last place of the hero that wasn't near a hole.</summary>
    private Vector3 _haven;

    /// <summary>Nothing below a place keeps anybody out of one.</summary>
    public static bool IsBelow(Vector2 place) => !Terrain.FindGround(place, out _, place.Y - Bottom);

    public static void Watch(EnemyController enemy)
    {
        if (!IsIn(enemy)) return;
        if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        // Who was thrown would wait for the ground for ever.
        enemy.SetDeActive();
    }

    /// <summary>To be called in each frame, for it remembers where he stood.</summary>
    /// <param name="arena">The one that is closed now, if one is.</param>
    public void Watch(PlayerController hero, MapArena? arena = null)
    {
        if (hero.State.IsGrounded && IsGroundAt(hero, -Edge) && IsGroundAt(hero, Edge)) _haven = hero.Transform.Position;
        if (hero.State.IsDead || !IsIn(hero)) return;
        // It may have closed before he had ever stood in it.
        hero.SetPosition(arena is null ? _haven : _haven with { X = Math.Clamp(_haven.X, arena.Left + Inside, arena.Right - Inside) });
        hero.Movement.BackToGround();
        hero.ShowPlayer();
    }

    private static bool IsIn(BaseCharacterController unit) => unit.Transform.Position.Y < Bottom;

    private static bool IsGroundAt(PlayerController hero, float side) => Terrain.FindGround(hero.Position2D + new Vector2(side, 1), out _, 2.5f);
}
