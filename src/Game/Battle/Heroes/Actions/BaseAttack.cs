namespace Eightfold;

/// <summary>The combo on the ground: each press plays the next step, if it comes soon enough.</summary>
public class BaseAttack : BaseAction
{
    /// <summary>Seconds after a step in which the next press goes on with the combo.</summary>
    private const float TimeCombo = 0.25f;

    private TrackEntry? _step;
    private double _timeLastEndAttack = double.NegativeInfinity;

    /// <summary>The animation of each step.</summary>
    public string[] ListAnim { get; set; } = ["attack_a", "attack_b", "attack_c", "attack_d"];

    /// <summary>The step that comes next.</summary>
    public int IndexCombo { get; protected set; }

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
        // The end of the step before mustn't end this one.
        _step = null;
        Spine.ClearTracks();
        State.IsAttack = true;
        Player.SkeletonAnimation.TimeScale = Player.Stat.AttackSpeed.Value;
        _step = Spine.SetAnimation(SpineController.AttackTrack, ListAnim[IndexCombo]);
        Player.TurnOnCollider(ColliderType.Attack, true);
        IndexCombo = (IndexCombo + 1) % ListAnim.Length;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry != _step) return;
        Player.IsCanChangeToIdle = true;
        ClearAfterAttack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (entry != _step || name != "cancel_anim") return;
        // The blow swings out, unless the player wants something else.
        Player.IsCanChangeToIdle = false;
        ClearAfterAttack();
    }

    protected virtual void ClearAfterAttack()
    {
        if (!State.IsAttack) return;
        State.IsAttack = false;
        _timeLastEndAttack = World.Time.Now;
        Player.SkeletonAnimation.TimeScale = 1;
        Player.TurnOnCollider(ColliderType.Attack, false);
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }
}
