namespace Eightfold;

/// <summary>Dash. The hero takes no damage during it.</summary>
public class BaseDash : BaseAction, IHasCooldown
{
    /// <summary>Seconds for which the smoke trail continues after a dash.</summary>
    private const float TrailSecondsAfterDash = 1;

    private Cooldown _cooldown = new();
    private Routine? _trailStop;
    private Routine? _contactRenewal;
    private HeroTrail? _trail;

    /// <summary>Forward velocity in units per fixed step, over time in seconds.</summary>
    public Curve VelocityCurve { get; set; } = new(new Curve.Key(0, 0.44f), new Curve.Key(0.2f, 0.4f), new Curve.Key(0.26f, 0.14f));

    /// <summary>Skill data that defines the cooldown. Without it, the cooldown is one second.</summary>
    public SkillData? Skill { get; set; }

    public string StartEffect { get; set; } = "";

    /// <summary>Effect at the end of the dash.</summary>
    public string EndEffect { get; set; } = "";

    /// <summary>Trail that the hero leaves during the dash.</summary>
    public string TrailEffect { get; set; } = "";

    /// <summary>
    /// Whether the last dash has ended. The AI resets this flag after each decision. After a jump out of the dash, the flag
    /// is set again when the dash's movement is over.
    /// </summary>
    public bool HasEnded { get; set; }

    public float CooldownSeconds => GameManager.Instance.Cheats.HasNoCooldowns ? 0 : Skill?.GetLevelData(1).GetStatValue(SkillStatType.Cooldown) ?? 1;

    public bool CanDash => !PlayerState.IsDashing
        && State is { CanStartActions: true, IsAttacking: false, IsAirAttacking: false, IsUsingSkill: false }
        && !Movement.IsFalling && !Hero.IsStunned()
        && _cooldown.IsOver(CooldownSeconds);

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        (StartEffect, EndEffect) = (GetPreloadedEffectPath(StartEffect), GetPreloadedEffectPath(EndEffect));
        _trail = new HeroTrail(hero, Transform, hero.PlayerHero.GetEffectPath(TrailEffect));
    }

    public override bool Execute()
    {
        if (!CanDash) return false;
        _cooldown.Begin();
        // First ends the movement of an earlier dash, which continues after a jump. That resets the flags.
        StartMovement();
        HasEnded = false;
        PlayerState.IsDashing = Hero.IsDashing = true;
        Animator.PlayDash();
        Hero.SetAfterImages(true);
        Hero.PlayerActionController.TrackAction(BattleMetric.DashCount);
        return true;
    }

    public float GetRemainingCooldown() => _cooldown.GetRemaining(CooldownSeconds);

    public void EndCooldown() => _cooldown.End();

    /// <summary>Ends the dash because the hero jumps out of it. Its horizontal movement continues to the end.</summary>
    internal void EndForJump()
    {
        PlayerState.IsDashing = false;
        HasEnded = true;
        Hero.Statuses.Release(this);
        StopTrailLater();
    }

    /// <summary>Starts or stops the smoke trail.</summary>
    internal void SetTrailActive(bool isActive)
    {
        _trailStop?.Stop();
        if (isActive) _trail?.Begin();
        else _trail?.End();
    }

    /// <summary>
    /// Disables the collider of the hero's body for one fixed step. A hitbox that the hero has dashed into then detects
    /// a new contact, and can hit.
    /// </summary>
    internal void RenewBodyContacts()
    {
        _contactRenewal?.Stop();
        _contactRenewal = Start(ToggleBodyCollider());
    }

    protected virtual void StartMovement()
    {
        Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        Hero.Statuses.Request(this, UnitStatus.Weightless);
        if (State.IsGrounded) ShowEffect(StartEffect);
        SetTrailActive(true);
        Movement.AddForceOverTime(VelocityCurve, ForceAxis.X, State.IsFacingLeft, onEnded: OnMovementEnd);
    }

    protected virtual void OnMovementEnd()
    {
        StopTrailLater();
        if (EndEffect != "" && !State.IsDashAttacking) ShowEffect(EndEffect);
        if (!State.IsDashAttacking) FinishDash();
        Hero.SetAfterImages(false);
    }

    /// <summary>Stops the trail. Enables the body's collider in case <see cref="RenewBodyContacts"/> has just disabled it.</summary>
    protected override void OnDeactivated()
    {
        SetTrailActive(false);
        if (_contactRenewal is not null) EnableBodyCollider(true);
    }

    private void FinishDash()
    {
        Hero.SetAttackColliders(AttackColliders.DashAttack, State.IsAttacking || State.IsAirAttacking || State.IsUsingSkill);
        PlayerState.IsDashing = Hero.IsDashing = false;
        HasEnded = true;
        RenewBodyContacts();
        if (PlayerState.HasJumped && !State.IsAirAttacking) Animator.QueueFlight();
        Hero.Statuses.Release(this);
        if (Hero.IsStunned()) return;
        // Applies the movement input at once, so that the hero runs on without a pause.
        Hero.PlayerActionController.Move.Execute(MathF.Sign(Hero.InputHandler.MoveInput));
        Movement.UpdateWalkVelocity();
    }

    private void StopTrailLater()
    {
        if (_trailStop is not { IsRunning: true }) _trailStop = this.InvokeAfter(TrailSecondsAfterDash, () => SetTrailActive(false));
    }

    private IEnumerator<Wait> ToggleBodyCollider()
    {
        EnableBodyCollider(false);
        yield return Wait.FixedStep;
        EnableBodyCollider(true);
    }

    private void EnableBodyCollider(bool isEnabled)
    {
        if (Hero.OrNull()?.Links.HitCollider.OrNull() is { } body) body.Enabled = isEnabled;
    }
}
