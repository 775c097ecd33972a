using System.Numerics;

namespace Eightfold;

/// <summary>Handles units that fall into a hole. Enemies die; heroes return to the last safe position.</summary>
public sealed class Holes
{
    /// <summary>Y position below which a unit has fallen into a hole. This is below the camera's view.</summary>
    public const float Bottom = -9;

    /// <summary>Minimum distance of a safe position from a hole.</summary>
    private const float Edge = 0.8f;

    /// <summary>Minimum distance from the barriers for a hero who returns to a closed arena.</summary>
    private const float Inside = 1;

    /// <summary>Last safe position of the hero.</summary>
    private Vector3 _haven;

    /// <summary>Whether there is only a hole below a position.</summary>
    public static bool IsBelow(Vector2 place) => !Terrain.FindGround(place, out _, place.Y - Bottom);

    public static void Watch(EnemyController enemy)
    {
        if (!IsIn(enemy)) return;
        if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        // The death animation of a knocked back enemy would wait for the ground forever.
        enemy.SetDeActive();
    }

    /// <summary>Has to be called every frame, because it also records the hero's last safe position.</summary>
    /// <param name="arena">The arena that is closed at the moment; null for none.</param>
    public void Watch(PlayerController hero, MapArena? arena = null)
    {
        if (hero.State.IsGrounded && IsGroundAt(hero, -Edge) && IsGroundAt(hero, Edge)) _haven = hero.Transform.Position;
        if (hero.State.IsDead || !IsIn(hero)) return;
        // The arena may have closed before the hero had a safe position in it.
        hero.SetPosition(arena is null ? _haven : _haven with { X = Math.Clamp(_haven.X, arena.Left + Inside, arena.Right - Inside) });
        hero.Movement.BackToGround();
        hero.ShowPlayer();
    }

    private static bool IsIn(BaseCharacterController unit) => unit.Transform.Position.Y < Bottom;

    private static bool IsGroundAt(PlayerController hero, float side) => Terrain.FindGround(hero.Position2D + new Vector2(side, 1), out _, 2.5f);
}
