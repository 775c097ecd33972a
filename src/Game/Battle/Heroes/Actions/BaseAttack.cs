namespace Eightfold;

/// <summary>Ground combo. Each attack plays the next step, if it begins soon enough after the last one. Otherwise the combo starts again.</summary>
public class BaseAttack : DamagingAction
{
    /// <summary>Seconds after a step during which another attack continues the combo.</summary>
    private const float ComboTimeoutSeconds = 0.25f;

    /// <summary>Velocity curve that pushes a unit by a distance of about 1, in units per fixed step.</summary>
    private static readonly Curve OneUnitPush = new(new Curve.Key(0, 0.25f), new Curve.Key(8 / 60f, 0));

    private double _lastAttackEndTime = double.NegativeInfinity;

    public BaseAttack() => ReceiverInfo = new ModifierReceiverInfo(AffectType.Attack);

    /// <summary>Index of the next combo step.</summary>
    public int NextStepIndex { get; protected set; }

    /// <summary>Whether an attack animation is playing. The hero can already act again before its end; see <see cref="EndEarly"/>.</summary>
    public bool IsAttacking { get; set; }

    /// <summary>Whether the last attack has hit. The AI resets this flag after each decision.</summary>
    public bool HasHit { get; set; }

    /// <summary>
    /// Whether the attack was used and hasn't hit anything so far. The AI resets this flag after each decision, so it
    /// isn't the opposite of <see cref="HasHit"/>.
    /// </summary>
    public bool WasUsedWithoutHit { get; set; }

    /// <summary>Steps of the current combo, for heroes with several.</summary>
    protected virtual List<AttackStep> ComboSteps => Steps;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        hero.ModifierRouter.RegisterReceiver(this);
        Subscribe(CharacterEventType.OnDealHitAttack, (target, _) =>
        {
            (HasHit, WasUsedWithoutHit) = (true, false);
            if (target.OrNull() is { IsCCImmune: false } other) PushAway(other);
        });
    }

    public override bool Execute()
    {
        if (!State.CanStartActions) return false;
        if (State.IsUsingSkill || State.IsAttacking || State.IsAirAttacking || State.IsDashAttacking) return false;
        // No new attack can begin in the frame in which the last step ended.
        if (World.Time.Now <= _lastAttackEndTime) return false;
        if (World.Time.Now >= _lastAttackEndTime + ComboTimeoutSeconds) NextStepIndex = 0;
        (IsAttacking, HasHit, WasUsedWithoutHit) = (true, false, true);
        PlayNextStep();
        return true;
    }

    protected virtual void PlayNextStep()
    {
        State.IsAttacking = true;
        Hero.SkeletonAnimation.TimeScale = Hero.Stats.AttackSpeed.Value;
        PlayStep(ComboSteps[NextStepIndex]);
        NextStepIndex = (NextStepIndex + 1) % ComboSteps.Count;
        Hero.CombatEvents.RaiseEvent(CharacterEventType.OnUseAttack);
    }

    protected internal override void OnAnimationEnd(TrackEntry entry)
    {
        if (entry != CurrentAnimation) return;
        IsAttacking = false;
        Hero.CanPlayIdle = true;
        EndAttack();
    }

    /// <summary>Divides the damage by the number of hits, because it is defined for the whole combo step.</summary>
    protected override float GetDamageRatioPerHit(SkillLevelData level) => 1f / level.HitCount;

    /// <summary>Ends the attack. Its animation continues until the player gives other input.</summary>
    protected override void EndEarly()
    {
        Hero.CanPlayIdle = false;
        EndAttack();
    }

    /// <summary>
    /// Pushes a target that is too close in the direction in which the hero faces. A target ahead ends up at the minimum
    /// distance.
    /// </summary>
    private void PushAway(BaseCharacterController target)
    {
        var missingDistance = MinTargetDistance - MathF.Abs(target.Position2D.X - Hero.Position2D.X);
        if (missingDistance > 0) target.Movement.AddForceOverTime(OneUnitPush, ForceAxis.X, State.IsFacingLeft, amplifier: missingDistance);
    }

    protected virtual void EndAttack()
    {
        if (!State.IsAttacking) return;
        State.IsAttacking = false;
        _lastAttackEndTime = World.Time.Now;
        Hero.SkeletonAnimation.TimeScale = 1;
        AttackRunner.EndStep();
        Hero.CombatEvents.RaiseEvent(CharacterEventType.OnEndAttack);
    }
}
