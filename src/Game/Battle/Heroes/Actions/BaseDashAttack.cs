namespace Eightfold;

/// <summary>Attack out of a dash.</summary>
public class BaseDashAttack : DamagingAction
{
    /// <summary>Forward velocity in units per fixed step, over the seconds of the attack.</summary>
    public Curve PushCurve { get; set; } = new(new Curve.Key(0, 0.5f), new Curve.Key(0.5f, 0));

    /// <summary>Animation that ends the attack early on the ground. If empty, the attack animation plays to its end.</summary>
    public string EndingAnimation { get; set; } = "";

    /// <summary>Result of the last dash attack. The AI resets it after reading.</summary>
    public bool IsHitByDashAttack { get; set; }

    /// <inheritdoc cref="IsHitByDashAttack"/>
    public bool IsMissByDashAttack { get; set; }

    /// <inheritdoc cref="IsHitByDashAttack"/>
    public bool IsEndDashAttack { get; set; }

    protected override ColliderType Collider => ColliderType.DashAttack;

    protected override DamageSource Source => DamageSource.DashAttack;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Subscribe(CharacterEventType.OnDealHitDashAttack, (_, _) => (IsHitByDashAttack, IsMissByDashAttack) = (true, false));
    }

    public override bool Execute()
    {
        if (State.IsDashAttack) return false;
        (IsHitByDashAttack, IsMissByDashAttack, IsEndDashAttack) = (false, true, false);
        // Stopping the force of the dash also runs the code for the end of a dash.
        Movement.StopWithForces(ForceType.X);
        Player.Statuses.Request(this, UnitStatus.Weightless);
        State.IsDashAttack = true;
        PlayerState.IsSit = false;
        // The last step is for the air, if the hero has a separate one.
        PlayStep(State.IsGrounded ? Steps[0] : Steps[^1]);
        Movement.AddForceOverTime(PushCurve, ForceType.X, State.IsFacingLeft);
        return true;
    }

    /// <summary>An animation event can end the attack early: in the air, or on the ground for heroes with an animation for that.</summary>
    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry || name != "end_dash_attack" || State.IsGrounded && EndingAnimation == "") return;
        EndDashAttack();
        if (State.IsGrounded) Spine.SetAnimation(SpineController.MainTrack, EndingAnimation);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) EndDashAttack();
    }

    protected override void Cancel() => EndDashAttack();

    protected virtual void EndDashAttack()
    {
        if (!State.IsDashAttack) return;
        AttackRunner.End();
        State.IsDashAttack = false;
        IsEndDashAttack = true;
        Movement.Stop();
        if (PlayerState.Jumped) Spine.SetAnimJumpMiddle();
        Player.PlayerActionController.Dash.TurnOffOnDash();
        Player.Statuses.Release(this);
    }
}
