namespace Eightfold;

/// <summary>A burst ahead in which nothing hurts the hero.</summary>
public class BaseDash : BaseAction
{
    private double _dashLastTime = double.NegativeInfinity;

    /// <summary>The way of each step over the time of the dash.</summary>
    public Curve DashXCurve { get; set; } = new(new Curve.Key(0, 0.44f), new Curve.Key(0.2f, 0.4f), new Curve.Key(0.26f, 0.14f));

    /// <summary>Seconds from one dash to the next.</summary>
    public float Cooldown { get; set; } = 1;

    public Template? EffectDash { get; set; }

    /// <summary>Told to an AI.</summary>
    public bool IsEndDash { get; set; }

    public bool CanDash => !PlayerState.IsDash
        && State is { IsControlAction: true, IsAttack: false, IsJumpAttack: false, IsSkill: false }
        && !Movement.IsFalling && !Player.IsStunned()
        && _dashLastTime + Cooldown < World.Time.Now;

    public override bool Execute()
    {
        if (!CanDash) return false;
        _dashLastTime = World.Time.Now;
        IsEndDash = false;
        PlayerState.IsDash = true;
        Player.IsDashing = true;
        Dash();
        Spine.SetAnimDash();
        Player.ActiveGhostAnimate(true);
        return true;
    }

    public void ResetDashLastTime() => _dashLastTime = double.NegativeInfinity;

    /// <summary>A jump ends the dash, and takes its speed along.</summary>
    internal void LeaveForJump()
    {
        PlayerState.IsDash = Player.IsDashing = false;
        IsEndDash = true;
        Player.ActiveGhostAnimate(false);
    }

    protected virtual void Dash()
    {
        Movement.Stop();
        Movement.GravityModifier = 0;
        Movement.ClearForces(ForceType.Y);
        Movement.ClearForces(ForceType.X);
        ShowEffect(State.IsGrounded ? EffectDash : null);
        Movement.AddForceOverTime(DashXCurve, ForceType.X, State.FlipChar, onEndForce: EndDash);
    }

    protected virtual void EndDash()
    {
        if (State.IsDashAttack) return;
        Player.TurnOnCollider(ColliderType.DashAttack, State.IsAttack || State.IsJumpAttack || State.IsSkill);
        PlayerState.IsDash = Player.IsDashing = false;
        IsEndDash = true;
        if (PlayerState.Jumped && !State.IsJumpAttack) Spine.SetAnimJumpMiddle();
        // He goes on without a step's pause.
        Player.PlayerActionController.Move.Execute(MathF.Sign(Player.InputHandler.MoveInput));
        Movement.Move();
        Movement.GravityModifier = UnitMovement.BaseGravityModifier;
        Player.ActiveGhostAnimate(false);
    }
}
