namespace Eightfold;

/// <summary>Dash. The hero takes no damage during it.</summary>
public class BaseDash : BaseAction, IHasCooldown
{
    /// <summary>Seconds for which the smoke trail continues after a dash.</summary>
    private const float TrailSecondsAfterDash = 1;

    private Cooldown _cooldown = new();
    private Routine? _trailStop;
    private Routine? _contactRenewal;
    private Trail? _trail;

    /// <summary>Forward velocity in units per fixed step, over time in seconds.</summary>
    public Curve DashXCurve { get; set; } = new(new Curve.Key(0, 0.44f), new Curve.Key(0.2f, 0.4f), new Curve.Key(0.26f, 0.14f));

    /// <summary>Skill data that defines the cooldown. Without it, the cooldown is one second.</summary>
    public SkillData? Skill { get; set; }

    public string EffectDash { get; set; } = "";

    /// <summary>Effect at the end of the dash.</summary>
    public string EffectEnd { get; set; } = "";

    /// <summary>Trail that the hero leaves during the dash.</summary>
    public string EffectSmoke { get; set; } = "";

    /// <summary>Whether the last dash has ended. The AI resets this flag after each decision.</summary>
    public bool IsEndDash { get; set; }

    public float TimeCoolDown => GameManager.Instance.Cheats.IsCheatSkillNoCooldown ? 0 : Skill?.GetDataLevel(1).GetStatValue(SkillStatType.Cooldown) ?? 1;

    public bool CanDash => !PlayerState.IsDash
        && State is { CanStartActions: true, IsAttack: false, IsJumpAttack: false, IsSkill: false }
        && !Movement.IsFalling && !Player.IsStunned()
        && _cooldown.IsOver(TimeCoolDown);

    public override void Init(PlayerController player)
    {
        base.Init(player);
        (EffectDash, EffectEnd) = (PrepareEffect(EffectDash), PrepareEffect(EffectEnd));
        _trail = new Trail(player, Transform, player.PlayerHero.PathOfEffect(EffectSmoke));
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
        Player.PlayerActionController.TrackAction(BattleEndTrackingParam.DashCount);
        return true;
    }

    public float CalculateRemainTimeCooldown() => _cooldown.GetRemaining(TimeCoolDown);

    public void ResetDashLastTime() => _cooldown.Reset();

    /// <summary>Ends the dash because the hero jumps out of it.</summary>
    internal void EndForJump()
    {
        PlayerState.IsDash = false;
        IsEndDash = true;
        Player.Statuses.Release(this);
        StopTrailLater();
    }

    /// <summary>Starts or stops the smoke trail.</summary>
    internal void StartDashTrailEffect(bool start)
    {
        _trailStop?.Stop();
        if (start) _trail?.Begin();
        else _trail?.End();
    }

    /// <summary>
    /// Disables the collider of the hero's body for one fixed step. A hitbox that the hero has dashed into then detects
    /// a new contact, and can hit.
    /// </summary>
    internal void TurnOffOnDash()
    {
        _contactRenewal?.Stop();
        _contactRenewal = Start(RenewContacts());
    }

    protected virtual void Dash()
    {
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        Player.Statuses.Request(this, UnitStatus.Weightless);
        if (State.IsGrounded) ShowEffect(EffectDash);
        StartDashTrailEffect(true);
        Movement.AddForceOverTime(DashXCurve, ForceType.X, State.IsFacingLeft, onEndForce: EndDash);
    }

    protected virtual void EndDash()
    {
        StopTrailLater();
        if (EffectEnd != "" && !State.IsDashAttack) ShowEffect(EffectEnd);
        if (!State.IsDashAttack) FinishDash();
        Player.ActiveGhostAnimate(false);
    }

    /// <summary>Stops the trail, and enables the body's collider, which may be disabled for one fixed step.</summary>
    protected override void OnDeactivated()
    {
        StartDashTrailEffect(false);
        if (_contactRenewal is not null) EnableBodyCollider(true);
    }

    private void FinishDash()
    {
        Player.TurnOnCollider(ColliderType.DashAttack, State.IsAttack || State.IsJumpAttack || State.IsSkill);
        PlayerState.IsDash = Player.IsDashing = false;
        IsEndDash = true;
        TurnOffOnDash();
        if (PlayerState.Jumped && !State.IsJumpAttack) Spine.SetAnimJumpMiddle();
        Player.Statuses.Release(this);
        if (Player.IsStunned()) return;
        // Applies the movement input at once, so that the hero runs on without a pause.
        Player.PlayerActionController.Move.Execute(MathF.Sign(Player.InputHandler.MoveInput));
        Movement.Move();
    }

    private void StopTrailLater()
    {
        if (_trailStop is not { IsRunning: true }) _trailStop = this.StartDelayMethod(TrailSecondsAfterDash, () => StartDashTrailEffect(false));
    }

    private IEnumerator<Wait> RenewContacts()
    {
        EnableBodyCollider(false);
        yield return Wait.FixedStep;
        EnableBodyCollider(true);
    }

    private void EnableBodyCollider(bool isEnabled)
    {
        if (Player.OrNull()?.LinksHelper.AnimationCollider.OrNull() is { } body) body.Enabled = isEnabled;
    }
}
