namespace Eightfold;

/// <summary>A burst ahead in which nothing hurts the hero.</summary>
public class BaseDash : BaseAction, IHasCooldown
{
    /// <summary>Seconds for which the smoke of a dash goes on after it.</summary>
    private const float SmokesOn = 1;

    private Cooldown _cooldown = new();
    private Routine? _smoking;
    private Routine? _meeting;
    private Trail? _smoke;

    /// <summary>The way of each step over the time of the dash.</summary>
    public Curve DashXCurve { get; set; } = new(new Curve.Key(0, 0.44f), new Curve.Key(0.2f, 0.4f), new Curve.Key(0.26f, 0.14f));

    /// <summary>Says how long the next dash has to be waited for; a second without it.</summary>
    public SkillData? Skill { get; set; }

    public string EffectDash { get; set; } = "";

    /// <summary>Where he stops.</summary>
    public string EffectEnd { get; set; } = "";

    /// <summary>Left behind on the way.</summary>
    public string EffectSmoke { get; set; } = "";

    /// <summary>Told to an AI.</summary>
    public bool IsEndDash { get; set; }

    public float TimeCoolDown => GameManager.Instance.Cheats.IsCheatSkillNoCooldown ? 0 : Skill?.GetDataLevel(1).GetStatValue(SkillStatType.Cooldown) ?? 1;

    public bool CanDash => !PlayerState.IsDash
        && State is { IsControlAction: true, IsAttack: false, IsJumpAttack: false, IsSkill: false }
        && !Movement.IsFalling && !Player.IsStunned()
        && _cooldown.IsOver(TimeCoolDown);

    public override void Init(PlayerController player)
    {
        base.Init(player);
        (EffectDash, EffectEnd) = (PrepareEffect(EffectDash), PrepareEffect(EffectEnd));
        _smoke = new Trail(player, Transform, player.PlayerHero.PathOfEffect(EffectSmoke));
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

    /// <summary>A jump ends the dash, and takes what is left of its push along.</summary>
    internal void LeaveForJump()
    {
        PlayerState.IsDash = false;
        IsEndDash = true;
        Player.Holds.Release(this);
        SmokeOut();
    }

    /// <summary>Leaves smoke behind, or stops at once.</summary>
    internal void StartDashTrailEffect(bool start)
    {
        _smoking?.Stop();
        if (start) _smoke?.Begin();
        else _smoke?.End();
    }

    /// <summary>A blade in which he stands by now hurts him from now on.</summary>
    internal void TurnOffOnDash()
    {
        _meeting?.Stop();
        _meeting = Start(MeetAnew());
    }

    protected virtual void Dash()
    {
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        Player.Holds.Request(this, Hold.Weightless);
        if (State.IsGrounded) ShowEffect(EffectDash);
        StartDashTrailEffect(true);
        Movement.AddForceOverTime(DashXCurve, ForceType.X, State.FlipChar, onEndForce: EndDash);
    }

    protected virtual void EndDash()
    {
        SmokeOut();
        if (EffectEnd != "" && !State.IsDashAttack) ShowEffect(EffectEnd);
        if (!State.IsDashAttack) Stand();
        Player.ActiveGhostAnimate(false);
    }

    /// <summary>Who leaves the field takes his smoke along, and can be met when he is back.</summary>
    protected override void OnDeactivated()
    {
        StartDashTrailEffect(false);
        if (_meeting is not null) Meet(true);
    }

    private void Stand()
    {
        Player.TurnOnCollider(ColliderType.DashAttack, State.IsAttack || State.IsJumpAttack || State.IsSkill);
        PlayerState.IsDash = Player.IsDashing = false;
        IsEndDash = true;
        TurnOffOnDash();
        if (PlayerState.Jumped && !State.IsJumpAttack) Spine.SetAnimJumpMiddle();
        Player.Holds.Release(this);
        if (Player.IsStunned()) return;
        // He goes on without a step's pause.
        Player.PlayerActionController.Move.Execute(MathF.Sign(Player.InputHandler.MoveInput));
        Movement.Move();
    }

    private void SmokeOut()
    {
        if (_smoking is not { IsRunning: true }) _smoking = this.StartDelayMethod(SmokesOn, () => StartDashTrailEffect(false));
    }

    private IEnumerator<Wait> MeetAnew()
    {
        Meet(false);
        yield return Wait.FixedStep;
        Meet(true);
    }

    private void Meet(bool canBeMet)
    {
        if (Player.OrNull()?.LinksHelper.AnimationCollider.OrNull() is { } body) body.Enabled = canBeMet;
    }
}
