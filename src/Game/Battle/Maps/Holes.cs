using System.Numerics;

namespace Eightfold;

/// <summary>What the holes of a map do: enemies die in them, the hero stands again where he came from.</summary>
public sealed class Holes
{
    /// <summary>Who is deeper has missed the ground; the picture ends well above.</summary>
    public const float Bottom = -9;

    /// <summary>So near to a hole nobody is put back.</summary>
    private const float Edge = 0.8f;

    /// <summary>The last place of the hero that wasn't near a hole.</summary>
    private Vector3 _haven;

    public static void Watch(EnemyController enemy)
    {
        if (!IsIn(enemy)) return;
        if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        // Who was thrown would wait for the ground for ever.
        enemy.SetDeActive();
    }

    /// <summary>To be called in each frame, for it remembers where he stood.</summary>
    public void Watch(PlayerController hero)
    {
        if (hero.State.IsGrounded && IsGroundAt(hero, -Edge) && IsGroundAt(hero, Edge)) _haven = hero.Transform.Position;
        if (hero.State.IsDead || !IsIn(hero)) return;
        hero.SetPosition(_haven);
        hero.ShowPlayer();
    }

    private static bool IsIn(BaseCharacterController unit) => unit.Transform.Position.Y < Bottom;

    private static bool IsGroundAt(PlayerController hero, float side) => Terrain.FindGround(hero.Position2D + new Vector2(side, 1), out _, 2.5f);
}
