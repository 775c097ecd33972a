namespace Eightfold;

/// <summary>The combo on the ground: each press plays the next step, if it comes soon enough.</summary>
public class BaseAttack : BaseStrike
{
    /// <summary>Seconds after a step in which the next press goes on with the combo.</summary>
    private const float TimeCombo = 0.25f;

    /// <summary>Carries one unit far, in eight steps.</summary>
    private static readonly Curve Shove = new(new Curve.Key(0, 0.25f), new Curve.Key(8 / 60f, 0));

    private double _timeLastEndAttack = double.NegativeInfinity;

    public BaseAttack() => ReceiverInfo = new ModifierReceiverInfo(AffectType.Attack);

    /// <summary>The step that comes next.</summary>
    public int IndexCombo { get; protected set; }

    /// <summary>Told to an AI, which may forget it: how the last step went.</summary>
    public bool IsInTimeNormalAttack { get; set; }

    /// <inheritdoc cref="IsInTimeNormalAttack"/>
    public bool IsHitByNormalAttack { get; set; }

    /// <inheritdoc cref="IsInTimeNormalAttack"/>
    public bool IsMissByNormalAttack { get; set; }

    /// <summary>What the presses go through.</summary>
    protected virtual List<AttackStep> Combo => Steps;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        player.ModifierBridge.RegisterReceiver(this);
        Hears(CharacterEventType.OnDealHitAttack, (target, _) =>
        {
            (IsHitByNormalAttack, IsMissByNormalAttack) = (true, false);
            if (target.OrNull() is { IsCCImmune: false } other) Fend(other);
        });
    }

    public override bool Execute()
    {
        if (!State.IsControlAction) return false;
        if (State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        // The moment in which a step ends is still that step's.
        if (World.Time.Now <= _timeLastEndAttack) return false;
        if (World.Time.Now >= _timeLastEndAttack + TimeCombo) IndexCombo = 0;
        (IsInTimeNormalAttack, IsHitByNormalAttack, IsMissByNormalAttack) = (true, false, true);
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        State.IsAttack = true;
        Player.SkeletonAnimation.TimeScale = Player.Stat.AttackSpeed.Value;
        Begin(Combo[IndexCombo]);
        IndexCombo = (IndexCombo + 1) % Combo.Count;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry != Entry) return;
        IsInTimeNormalAttack = false;
        Player.IsCanChangeToIdle = true;
        ClearAfterAttack();
    }

    /// <summary>The level says what all hits of a step do together.</summary>
    protected override float ShareOfHit(DataSkillLevel level) => 1f / level.CountAttack;

    /// <summary>The blow swings out, unless the player wants something else.</summary>
    protected override void Cancel()
    {
        Player.IsCanChangeToIdle = false;
        ClearAfterAttack();
    }

    /// <summary>Whoever stands inside of the hero is pushed as far as the blade reaches.</summary>
    private void Fend(BaseCharacterController target)
    {
        var way = target.Position2D.X - Player.Position2D.X;
        var missing = Room - MathF.Abs(way);
        if (missing <= 0) return;
        var isLeft = way * Movement.DirX > 0 ? way < 0 : State.FlipChar;
        target.Movement.AddForceOverTime(Shove, ForceType.X, isLeft, forceAmplifier: missing);
    }

    protected virtual void ClearAfterAttack()
    {
        if (!State.IsAttack) return;
        State.IsAttack = false;
        _timeLastEndAttack = World.Time.Now;
        Player.SkeletonAnimation.TimeScale = 1;
        Strikes.End();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }
}
