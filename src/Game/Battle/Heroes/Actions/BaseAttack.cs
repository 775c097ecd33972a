namespace Eightfold;

/// <summary>The combo on the ground: each press plays the next step, if it comes soon enough.</summary>
public class BaseAttack : BaseStrike, IModifierReceiver
{
    /// <summary>Seconds after a step in which the next press goes on with the combo.</summary>
    private const float TimeCombo = 0.25f;

    private double _timeLastEndAttack = double.NegativeInfinity;

    /// <summary>The step that comes next.</summary>
    public int IndexCombo { get; protected set; }

    public ModifierReceiverInfo ReceiverInfo { get; } = new(AffectType.Attack);

    protected override ModifierReceiverInfo Received => ReceiverInfo;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        player.ModifierBridge.RegisterReceiver(this);
    }

    public override bool Execute()
    {
        if (!State.IsControlAction || !Player.IsCanAttack) return false;
        if (State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        if (World.Time.Now >= _timeLastEndAttack + TimeCombo) IndexCombo = 0;
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        State.IsAttack = true;
        Player.SkeletonAnimation.TimeScale = Player.Stat.AttackSpeed.Value;
        Begin(Steps[IndexCombo]);
        IndexCombo = (IndexCombo + 1) % Steps.Count;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry != Entry) return;
        Player.IsCanChangeToIdle = true;
        ClearAfterAttack();
    }

    /// <summary>The blow swings out, unless the player wants something else.</summary>
    protected override void Cancel()
    {
        Player.IsCanChangeToIdle = false;
        ClearAfterAttack();
    }

    protected virtual void ClearAfterAttack()
    {
        if (!State.IsAttack) return;
        State.IsAttack = false;
        _timeLastEndAttack = World.Time.Now;
        Player.SkeletonAnimation.TimeScale = 1;
        Cease();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }

    protected override void OnTeardown() => Player.OrNull()?.ModifierBridge.RemoveReceiver(this);
}
