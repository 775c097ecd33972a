namespace Eightfold;

/// <summary>Attack out of a dash.</summary>
public class BaseDashAttack : DamagingAction
{
    /// <summary>Forward velocity in units per fixed step, over time in seconds.</summary>
    public Curve VelocityCurve { get; set; } = new(new Curve.Key(0, 0.5f), new Curve.Key(0.5f, 0));

    /// <summary>Animation that can end the attack early on the ground; empty if the attack animation always plays to its end there.</summary>
    public string EndingAnimation { get; set; } = "";

    /// <summary>Whether the last dash attack has hit. The AI resets this flag after each decision.</summary>
    public bool HasHit { get; set; }

    /// <summary>
    /// Whether the dash attack was used and hasn't hit anything so far. The AI resets this flag after each decision, so
    /// it isn't the opposite of <see cref="HasHit"/>.
    /// </summary>
    public bool WasUsedWithoutHit { get; set; }

    /// <summary>Whether the last dash attack has ended. The AI resets this flag after each decision.</summary>
    public bool HasEnded { get; set; }

    protected override AttackColliders ColliderGroup => AttackColliders.DashAttack;

    protected override DamageSource Source => DamageSource.DashAttack;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        Subscribe(CharacterEventType.OnDealHitDashAttack, (_, _) => (HasHit, WasUsedWithoutHit) = (true, false));
    }

    public override bool Execute()
    {
        if (State.IsDashAttacking) return false;
        (HasHit, WasUsedWithoutHit, HasEnded) = (false, true, false);
        // Removing the force of the dash also ends the dash.
        Movement.StopWithForces(ForceAxis.X);
        Hero.Statuses.Request(this, UnitStatus.Weightless);
        State.IsDashAttacking = true;
        PlayerState.IsCrouching = false;
        // The last step is for the air. For heroes with only one step, it is the same as on the ground.
        PlayStep(State.IsGrounded ? Steps[0] : Steps[^1]);
        Movement.AddForceOverTime(VelocityCurve, ForceAxis.X, State.IsFacingLeft);
        return true;
    }

    /// <summary>An animation event can end the attack early. On the ground, this only happens if there is an <see cref="EndingAnimation"/>.</summary>
    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation || name != "end_dash_attack" || State.IsGrounded && EndingAnimation == "") return;
        EndAttack();
        if (State.IsGrounded) Animator.SetAnimation(UnitAnimator.MainTrack, EndingAnimation);
    }

    protected internal override void OnAnimationEnd(TrackEntry entry)
    {
        if (entry == CurrentAnimation) EndAttack();
    }

    protected override void EndEarly() => EndAttack();

    protected virtual void EndAttack()
    {
        if (!State.IsDashAttacking) return;
        AttackRunner.EndStep();
        State.IsDashAttacking = false;
        HasEnded = true;
        Movement.Stop();
        if (PlayerState.HasJumped) Animator.QueueFlight();
        Hero.PlayerActionController.Dash.RenewBodyContacts();
        Hero.Statuses.Release(this);
    }
}
