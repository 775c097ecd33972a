namespace Eightfold;

/// <summary>The combo in the air.</summary>
public class BaseAirAttack : BaseAction
{
    private TrackEntry? _step;

    public string[] ListAnim { get; set; } = ["air_attack_a", "air_attack_b"];

    public int IndexCombo { get; protected set; }

    public override void Init(PlayerController player)
    {
        base.Init(player);
        player.State.RegisterOnGround(isGrounded =>
        {
            if (!isGrounded) IndexCombo = 0;
        });
    }

    public override bool Execute()
    {
        if (!State.IsControlAction || State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        // The end of the step before mustn't end this one.
        _step = null;
        Spine.ClearTracks();
        State.IsJumpAttack = true;
        Movement.Stop();
        Player.SkeletonAnimation.TimeScale = Player.Stat.AttackSpeed.Value;
        _step = Spine.SetAnimation(SpineController.AttackTrack, ListAnim[IndexCombo]);
        Player.TurnOnCollider(ColliderType.Attack, true);
        IndexCombo = (IndexCombo + 1) % ListAnim.Length;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == _step) ClearAfterAirAttack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (entry == _step && name == "cancel_anim") ClearAfterAirAttack();
    }

    protected virtual void ClearAfterAirAttack()
    {
        if (!State.IsJumpAttack) return;
        State.IsJumpAttack = false;
        Player.SkeletonAnimation.TimeScale = 1;
        if (PlayerState.IsDash) return;
        Movement.GravityModifier = UnitMovement.BaseGravityModifier;
        Player.TurnOnCollider(ColliderType.Attack, false);
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }
}
