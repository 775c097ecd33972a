using System.Numerics;

namespace Eightfold;

/// <summary>Handles units that fall into a hole. Enemies die; heroes return to the last safe position.</summary>
public sealed class Holes
{
    /// <summary>Y position below which a unit has fallen into a hole. This is below the camera's view.</summary>
    public const float FallLimitY = -9;

    /// <summary>Minimum distance of a safe position from a hole.</summary>
    private const float SafeMargin = 0.8f;

    /// <summary>Maximum distance between the feet of a standing hero and the ground, which is greatest on a slope.</summary>
    private const float MaxGroundDistance = 0.4f;

    /// <summary>Minimum distance from the barriers for a hero who returns to a closed arena.</summary>
    private const float BarrierMargin = 1;

    /// <summary>Last safe position of the hero.</summary>
    private Vector3 _safePosition;

    /// <summary>Whether there is no ground below a position.</summary>
    /// <param name="includePlatforms">Whether platforms count as ground.</param>
    public static bool IsBelow(Vector2 position, bool includePlatforms = true) =>
        !Terrain.FindGround(position, out _, position.Y - FallLimitY, includePlatforms);

    public static void HandleFall(EnemyController enemy)
    {
        if (!HasFallen(enemy)) return;
        if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        // The death animation of a knocked back enemy would wait for the ground forever.
        enemy.FadeOutCorpse();
    }

    /// <summary>Has to be called every frame, because it also records the hero's last safe position.</summary>
    /// <param name="arena">The arena that is closed at the moment; null for none.</param>
    public void HandleFall(PlayerController hero, MapArena? arena = null)
    {
        if (IsStanding(hero) && IsGroundAt(hero, -SafeMargin) && IsGroundAt(hero, SafeMargin)) _safePosition = hero.Transform.Position;
        if (hero.State.IsDead || !HasFallen(hero)) return;
        // The arena may have closed before the hero had a safe position in it.
        hero.SetPosition(arena is null ? _safePosition
            : _safePosition with { X = Math.Clamp(_safePosition.X, arena.Left + BarrierMargin, arena.Right - BarrierMargin) });
        hero.Movement.LiftOutOfGround();
        hero.Appear();
    }

    private static bool HasFallen(BaseCharacterController unit) => unit.Transform.Position.Y < FallLimitY;

    /// <summary>A hero who replaces one who died in the air still counts as grounded at first, so this checks the ground, too.</summary>
    private static bool IsStanding(PlayerController hero) => hero.State.IsGrounded && Terrain.FindGround(hero.Position2D, out _, MaxGroundDistance);

    private static bool IsGroundAt(PlayerController hero, float offsetX) => Terrain.FindGround(hero.Position2D + new Vector2(offsetX, 1), out _, 2.5f);
}
