namespace Eightfold;

/// <summary>A burst ahead in which nothing hurts the hero.</summary>
public class BaseDash : BaseAction, IHasCooldown
{
    /// <summary>Seconds for which the smoke of a dash goes on after it.</summary>
    private const float SmokesOn = 1;

    private Cooldown _cooldown = new();
    private Routine? _smoking;
    private Trail _smoke = null!;

    /// <summary>The way of each step over the time of the dash.</summary>
    public Curve DashXCurve { get; set; } = new(new Curve.Key(0, 0.44f), new Curve.Key(0.2f, 0.4f), new Curve.Key(0.26f, 0.14f));

    /// <summary>Says how long the next dash has to be waited for.</summary>
    public SkillData Skill { get; set; } = null!;

    public string EffectDash { get; set; } = "";

    /// <summary>Left behind on the way.</summary>
    public string EffectSmoke { get; set; } = "";

    /// <summary>Told to an AI.</summary>
    public bool IsEndDash { get; set; }

    public float TimeCoolDown => CheatManager.Instance.IsCheatSkillNoCooldown ? 0 : Skill.GetDataLevel(1).GetStatValue(SkillStatType.Cooldown);

    public bool CanDash => !PlayerState.IsDash
        && State is { IsControlAction: true, IsAttack: false, IsJumpAttack: false, IsSkill: false }
        && !Movement.IsFalling && !Player.IsStunned()
        && _cooldown.IsOver(TimeCoolDown);

    public override void Init(PlayerController player)
    {
        base.Init(player);
        EffectDash = PrepareEffect(EffectDash);
        _smoke = new Trail(this, EffectSmoke);
    }

    public override bool Execute()
    {
        if (!CanDash) return false;
        _cooldown.Begin();
        IsEndDash = false;
        PlayerState.IsDash = true;
        Player.IsDashing = true;
        Dash();
        Spine.SetAnimDash();
        Player.ActiveGhostAnimate(true);
        Player.PlayerActionController.Count(BattleEndTrackingParam.DashCount);
        return true;
    }

    public float CalculateRemainTimeCooldown() => _cooldown.Left(TimeCoolDown);

    public void ResetDashLastTime() => _cooldown.Reset();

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
        Movement.ClearListForceOnCollide(ForceType.Y);
        Movement.ClearListForceOnCollide(ForceType.X);
        if (State.IsGrounded) ShowEffect(EffectDash);
        _smoking?.Stop();
        _smoke.Begin();
        Movement.AddForceOverTime(DashXCurve, ForceType.X, State.FlipChar, onEndForce: EndDash);
    }

    protected virtual void EndDash()
    {
        _smoking = this.StartDelayMethod(SmokesOn, _smoke.End);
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
        Start(MeetAnew());
    }

    /// <summary>A blade into which he dashed hurts him from now on.</summary>
    private IEnumerator<Wait> MeetAnew()
    {
        if (Player.LinksHelper.AnimationCollider.OrNull() is not { } body) yield break;
        body.Enabled = false;
        yield return Wait.FixedStep;
        body.Enabled = true;
    }
}
