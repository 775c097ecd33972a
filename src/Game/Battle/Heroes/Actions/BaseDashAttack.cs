namespace Eightfold;

/// <summary>The blow out of a dash.</summary>
public class BaseDashAttack : BaseAction
{
    private TrackEntry? _blow;

    public string AnimDashAttack { get; set; } = "dash_attack";

    /// <summary>The way of each step.</summary>
    public Curve Push { get; set; } = new(new Curve.Key(0, 0.5f), new Curve.Key(0.5f, 0));

    /// <summary>Told to an AI.</summary>
    public bool IsEndDashAttack { get; set; }

    public override bool Execute()
    {
        if (State.IsDashAttack) return false;
        Movement.Stop();
        // The dash ends here, with all that follows of it.
        Movement.ClearForces(ForceType.X);
        Movement.GravityModifier = 0;
        IsEndDashAttack = false;
        State.IsDashAttack = true;
        Spine.ClearTracks();
        _blow = Spine.SetAnimation(SpineController.AttackTrack, AnimDashAttack);
        Player.TurnOnCollider(ColliderType.DashAttack, true);
        Movement.AddForceOverTime(Push, ForceType.X, State.FlipChar);
        return true;
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == _blow) EndDashAttack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (entry == _blow && name == "cancel_anim") EndDashAttack();
    }

    protected virtual void EndDashAttack()
    {
        if (!State.IsDashAttack) return;
        Player.TurnOnCollider(ColliderType.DashAttack, false);
        State.IsDashAttack = false;
        IsEndDashAttack = true;
        Movement.Stop();
        Movement.GravityModifier = UnitMovement.BaseGravityModifier;
        if (PlayerState.Jumped) Spine.SetAnimJumpMiddle();
    }
}
