using System.Numerics;

namespace Eightfold;

/// <summary>Jump and double jump.</summary>
public class BaseJump : BaseAction
{
    /// <summary>Horizontal velocity of a jump out of a dash, as a fraction of the vertical velocity.</summary>
    private const float DashJumpHorizontalRatio = 0.1f;

    /// <summary>Maximum upward velocity after the jump button was released early, in units per fixed step.</summary>
    private const float MaxVelocityAfterRelease = 0.15f;

    private bool _canShorten;
    private HeroTrail _doubleJumpTrail = null!;

    /// <summary>Upward velocity in units per fixed step.</summary>
    public float JumpVelocity { get; set; } = 0.4f;

    /// <summary>Upward velocity of a jump out of a dash, in units per fixed step.</summary>
    public float DashJumpVelocity { get; set; } = 0.5f;

    public string JumpEffect { get; set; } = "";

    public string DoubleJumpEffect { get; set; } = "";

    /// <summary>Effect that follows the hero at the beginning of a double jump.</summary>
    public string DoubleJumpTrailEffect { get; set; } = "";

    /// <summary>Whether the hero has landed after a jump. The AI resets this flag after each decision.</summary>
    public bool HasLandedAfterJump { get; set; }

    /// <summary>Whether the hero has landed after a double jump. The AI resets this flag after each decision.</summary>
    public bool HasLandedAfterDoubleJump { get; set; }

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        (JumpEffect, DoubleJumpEffect) = (GetPreloadedEffectPath(JumpEffect), GetPreloadedEffectPath(DoubleJumpEffect));
        _doubleJumpTrail = new HeroTrail(hero, Transform, hero.PlayerHero.GetEffectPath(DoubleJumpTrailEffect));
    }

    public override bool Execute()
    {
        if (State.IsUsingSkill || State.IsAttacking) return false;
        if (PlayerState.HasJumped || State.IsDashAttacking) return DoubleJump();
        State.IsGrounded = false;
        State.IsInAir = true;
        ShowEffect(JumpEffect);
        HasLandedAfterJump = false;
        PlayerState.HasJumped = true;
        PlayerState.HasLanded = false;
        PlayerState.WasMovingAtJump = Hero.InputHandler.MoveInput != 0;
        Animator.PlayJump();
        ApplyJumpForce();
        return true;
    }

    /// <summary>Reduces the height of the current jump, because the button was released early.</summary>
    public void Shorten()
    {
        if (_canShorten) Movement.Velocity.Y = Math.Min(Movement.Velocity.Y, MaxVelocityAfterRelease);
        _canShorten = false;
    }

    protected internal override void OnAnimationStart(TrackEntry entry)
    {
        if (entry.Name == Animator.PlayerNames.DoubleJumpStartAnim) _doubleJumpTrail.Begin();
        else _doubleJumpTrail.End();
    }

    private bool DoubleJump()
    {
        if (PlayerState.HasDoubleJumped || State.IsDashAttacking || State.IsAirAttacking) return false;
        ShowEffect(DoubleJumpEffect);
        HasLandedAfterDoubleJump = false;
        PlayerState.HasDoubleJumped = true;
        Animator.PlayDoubleJump();
        ApplyJumpForce();
        BattleSignals.HeroDoubleJumped.Post(Hero);
        return true;
    }

    private void ApplyJumpForce()
    {
        Movement.RemoveForces(ForceAxis.Y);
        var force = new Vector2(0, JumpVelocity);
        if (PlayerState.IsDashing)
        {
            force = new Vector2(DashJumpVelocity * DashJumpHorizontalRatio * Movement.FacingDirection, DashJumpVelocity);
            Hero.PlayerActionController.Dash.EndForJump();
        }
        Movement.AddImpulse(force, clearsVertical: true);
        Hero.PlayerActionController.TrackAction(BattleMetric.JumpCount);
        _canShorten = true;
    }
}
