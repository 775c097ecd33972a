namespace Eightfold;

/// <summary>Attack out of a dash.</summary>
public class BaseDashAttack : DamagingAction
{
    /// <summary>Forward velocity in units per fixed step, over time in seconds.</summary>
    public Curve PushCurve { get; set; } = new(new Curve.Key(0, 0.5f), new Curve.Key(0.5f, 0));

    /// <summary>Animation that can end the attack early on the ground; empty if the attack animation always plays to its end there.</summary>
    public string EndingAnimation { get; set; } = "";

    /// <summary>Whether the last dash attack has hit. The AI resets this flag after each decision.</summary>
    public bool IsHitByDashAttack { get; set; }

    /// <summary>Whether the last dash attack hasn't hit yet. The AI resets this flag after each decision.</summary>
    public bool IsMissByDashAttack { get; set; }

    /// <summary>Whether the last dash attack has ended. The AI resets this flag after each decision.</summary>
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
        // The last step is for the air. For heroes with only one step, it is the same as on the ground.
        PlayStep(State.IsGrounded ? Steps[0] : Steps[^1]);
        Movement.AddForceOverTime(PushCurve, ForceType.X, State.IsFacingLeft);
        return true;
    }

    /// <summary>An animation event can end the attack early. On the ground, this only happens if there is an <see cref="EndingAnimation"/>.</summary>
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
