namespace Eightfold;

/// <summary>Ground combo. Each attack plays the next step, if it begins soon enough after the last one. Otherwise the combo starts again.</summary>
public class BaseAttack : DamagingAction
{
    /// <summary>Seconds after a step during which another attack continues the combo.</summary>
    private const float ComboTimeoutSeconds = 0.25f;

    /// <summary>Velocity curve that pushes a unit by a distance of about 1, in units per fixed step.</summary>
    private static readonly Curve OneUnitPush = new(new Curve.Key(0, 0.25f), new Curve.Key(8 / 60f, 0));

    private double _timeLastEndAttack = double.NegativeInfinity;

    public BaseAttack() => ReceiverInfo = new ModifierReceiverInfo(AffectType.Attack);

    /// <summary>Index of the next combo step.</summary>
    public int IndexCombo { get; protected set; }

    public bool IsInTimeNormalAttack { get; set; }

    /// <summary>Whether the last attack has hit. The AI resets this flag after each decision.</summary>
    public bool IsHitByNormalAttack { get; set; }

    /// <summary>Whether the last attack hasn't hit yet. The AI resets this flag after each decision.</summary>
    public bool IsMissByNormalAttack { get; set; }

    /// <summary>Steps of the current combo, for heroes with several.</summary>
    protected virtual List<AttackStep> ComboSteps => Steps;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        player.ModifierBridge.RegisterReceiver(this);
        Subscribe(CharacterEventType.OnDealHitAttack, (target, _) =>
        {
            (IsHitByNormalAttack, IsMissByNormalAttack) = (true, false);
            if (target.OrNull() is { IsCCImmune: false } other) PushAway(other);
        });
    }

    public override bool Execute()
    {
        if (!State.CanStartActions) return false;
        if (State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        // No new attack can begin in the frame in which the last step ended.
        if (World.Time.Now <= _timeLastEndAttack) return false;
        if (World.Time.Now >= _timeLastEndAttack + ComboTimeoutSeconds) IndexCombo = 0;
        (IsInTimeNormalAttack, IsHitByNormalAttack, IsMissByNormalAttack) = (true, false, true);
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        State.IsAttack = true;
        Player.SkeletonAnimation.TimeScale = Player.Stat.AttackSpeed.Value;
        PlayStep(ComboSteps[IndexCombo]);
        IndexCombo = (IndexCombo + 1) % ComboSteps.Count;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry != Entry) return;
        IsInTimeNormalAttack = false;
        Player.IsCanChangeToIdle = true;
        ClearAfterAttack();
    }

    /// <summary>Divides the damage by the number of hits, because it is defined for the whole combo step.</summary>
    protected override float GetDamageRatioPerHit(DataSkillLevel level) => 1f / level.CountAttack;

    /// <summary>Ends the attack. Its animation continues until the player gives other input.</summary>
    protected override void Cancel()
    {
        Player.IsCanChangeToIdle = false;
        ClearAfterAttack();
    }

    /// <summary>Pushes a target away from the hero, up to the minimum distance between the two.</summary>
    private void PushAway(BaseCharacterController target)
    {
        var offsetX = target.Position2D.X - Player.Position2D.X;
        var missingDistance = MinTargetDistance - MathF.Abs(offsetX);
        if (missingDistance <= 0) return;
        var isLeft = offsetX * Movement.DirX > 0 ? offsetX < 0 : State.IsFacingLeft;
        target.Movement.AddForceOverTime(OneUnitPush, ForceType.X, isLeft, forceAmplifier: missingDistance);
    }

    protected virtual void ClearAfterAttack()
    {
        if (!State.IsAttack) return;
        State.IsAttack = false;
        _timeLastEndAttack = World.Time.Now;
        Player.SkeletonAnimation.TimeScale = 1;
        AttackRunner.End();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }
}
