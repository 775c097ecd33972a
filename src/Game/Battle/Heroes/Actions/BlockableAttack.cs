using System.Numerics;

namespace Eightfold;

/// <summary>Combo of a heavy weapon. Walls and other solid obstacles can block it. At an animation event, the player can turn the hero.</summary>
public sealed class BlockableAttack : BaseAttack
{
    /// <summary>
    /// Maximum distance to an obstacle that blocks the attack, and maximum distance from the hero at which the effect
    /// of the impact is shown.
    /// </summary>
    private const float MaxObstacleDistance = 4.1f, MaxImpactDistance = 2.4f;

    private static readonly Vector2 TargetArea = new(MaxObstacleDistance, 3);

    /// <summary>
    /// Nearest opponent ahead when the step began, or null. Obstacles behind it don't block the attack, even if it has
    /// died since.
    /// </summary>
    private BaseCharacterController? _target;

    protected override void PlayNextStep()
    {
        _target = TargetFinder.FindNearest(Hero, TargetArea);
        base.PlayNextStep();
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation) return;
        if (name == "start_rotate") TurnByInput();
        else if (name == Animator.PlayerNames.BlockEvent && IsBlocked()) PlayBlocked();
    }

    private bool IsBlocked() => _target.OrNull() is { } target
        ? Hero.IsMeleeBlocked(MathF.Abs(target.Position2D.X - Hero.Position2D.X)) && target.IsShieldedFrom(Hero)
        : Hero.IsMeleeBlocked(MaxObstacleDistance);

    private void TurnByInput()
    {
        // Only a fully pushed stick turns the hero.
        var moveInput = Hero.InputHandler.MoveInput;
        if (MathF.Abs(moveInput) == 1 && moveInput < 0 != State.IsFacingLeft) AttackRunner.TurnRound();
    }

    private void PlayBlocked()
    {
        AttackRunner.HideSlashEffects();
        var (middle, direction) = (Hero.Middle, new Vector2(Movement.FacingDirection, 0));
        var distance = World.Collisions.Raycast(middle, direction, MaxImpactDistance, out var wall, GameManager.LayerObstacleMask, includeTriggers: false)
            ? wall.Distance : MaxImpactDistance;
        BattleFx.Instance.ShowHit(HitWeight.Light, middle + direction * distance, State.IsFacingLeft, Color.White);
        Hero.HitReaction.Rebound(Animator.PlayerNames.BlockedAnim);
    }
}
