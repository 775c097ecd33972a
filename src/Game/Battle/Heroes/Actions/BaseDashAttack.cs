namespace Eightfold;

/// <summary>The blow out of a dash.</summary>
public class BaseDashAttack : BaseStrike
{
    /// <summary>The way of each step.</summary>
    public Curve Push { get; set; } = new(new Curve.Key(0, 0.5f), new Curve.Key(0.5f, 0));

    /// <summary>The animation with which it ends early on the ground; without one it swings out.</summary>
    public string Ending { get; set; } = "";

    /// <summary>Told to an AI, which may forget it: how the last one went.</summary>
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
        Hears(CharacterEventType.OnDealHitDashAttack, (_, _) => (IsHitByDashAttack, IsMissByDashAttack) = (true, false));
    }

    public override bool Execute()
    {
        if (State.IsDashAttack) return false;
        (IsHitByDashAttack, IsMissByDashAttack, IsEndDashAttack) = (false, true, false);
        // The dash ends here, with all that follows of it.
        Movement.StopWithForces(ForceType.X);
        Player.Holds.Request(this, Hold.Weightless);
        State.IsDashAttack = true;
        PlayerState.IsSit = false;
        // Some have another one for the air.
        Begin(State.IsGrounded ? Steps[0] : Steps[^1]);
        Movement.AddForceOverTime(Push, ForceType.X, State.FlipChar);
        return true;
    }

    /// <summary>In the air some needn't swing out, and on the ground some brake.</summary>
    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry || name != "end_dash_attack" || State.IsGrounded && Ending == "") return;
        EndDashAttack();
        if (State.IsGrounded) Spine.SetAnimation(SpineController.MainTrack, Ending);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) EndDashAttack();
    }

    protected override void Cancel() => EndDashAttack();

    protected virtual void EndDashAttack()
    {
        if (!State.IsDashAttack) return;
        Strikes.End();
        State.IsDashAttack = false;
        IsEndDashAttack = true;
        Movement.Stop();
        if (PlayerState.Jumped) Spine.SetAnimJumpMiddle();
        Player.PlayerActionController.Dash.TurnOffOnDash();
        Player.Holds.Release(this);
    }
}
