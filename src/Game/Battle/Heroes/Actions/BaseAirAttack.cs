namespace Eightfold;

/// <summary>Air combo. A step can dive to the ground and hit again on landing.</summary>
public class BaseAirAttack : DamagingAction
{
    /// <summary>Vertical velocity of a dive in units per fixed step, over time in seconds.</summary>
    private static readonly Curve DiveCurve = new(new Curve.Key(0, 0), new Curve.Key(0.15f, -2));

    private bool _isDiving;

    /// <summary>Number of attacks since the hero left the ground.</summary>
    private int _attacksInAir;

    public int IndexCombo { get; protected set; }

    /// <summary>Attack step that plays on landing after a dive; null for none.</summary>
    public AttackStep? Landing { get; set; }

    /// <summary>Horizontal distance per unit of height in a dive, if the player steers it.</summary>
    public float DiveSlope { get; set; }

    /// <summary>Fraction of the movement speed that remains during an air attack.</summary>
    public float MoveSpeedRatio { get; set; } = 0.5f;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Landing is { } landing) PrepareStep(landing);
        player.State.SubscribeGrounded(isGrounded =>
        {
            if (!isGrounded) ResetCombo();
            else if (_isDiving && State.IsJumpAttack) Land();
        }).AddTo(this);
    }

    public override bool Execute()
    {
        if (!State.CanStartActions || State.IsSkill || State.IsAttack || State.IsJumpAttack || State.IsDashAttack) return false;
        AttackComboAnim();
        return true;
    }

    protected virtual void AttackComboAnim()
    {
        State.IsJumpAttack = true;
        _isDiving = false;
        Movement.Stop();
        var step = Steps[IndexCombo];
        Player.SkeletonAnimation.TimeScale = step.Speed > 0 ? step.Speed : Player.Stat.AttackSpeed.Value;
        PlayStep(step);
        _attacksInAir++;
        IndexCombo = (IndexCombo + 1) % Steps.Count;
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseAttack);
    }

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) ClearAfterAirAttack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "bounce")
        {
            // Only the first combo of a jump slows the fall.
            if (_attacksInAir <= Steps.Count) Movement.AddForceOverTime(Step.Lift, ForceType.Y);
        }
        else if (name == "fall")
        {
            _isDiving = true;
            Player.PlayerActionController.Dash.StartDashTrailEffect(true);
            Movement.AddForceUntilCleared(DiveCurve, ForceType.Y);
            SteerDive(Player.InputHandler.MoveInput);
        }
    }

    protected override void Cancel() => ClearAfterAirAttack();

    protected virtual void ClearAfterAirAttack()
    {
        if (!State.IsJumpAttack) return;
        State.IsJumpAttack = false;
        Player.SkeletonAnimation.TimeScale = 1;
        if (PlayerState.IsDash) return;
        EndDive();
        AttackRunner.End();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndAttack);
    }

    /// <summary>Starts a new combo when the hero leaves the ground.</summary>
    private void ResetCombo()
    {
        ClearAfterAirAttack();
        IndexCombo = _attacksInAir = 0;
    }

    private void SteerDive(float moveInput)
    {
        if (moveInput == 0 || DiveSlope == 0) return;
        Player.SetPlayerFlip(moveInput < 0);
        Movement.AddForceUntilCleared(DiveCurve, ForceType.X, isFlip: moveInput > 0, forceAmplifier: DiveSlope);
    }

    private void EndDive()
    {
        if (!_isDiving) return;
        _isDiving = false;
        Movement.WeakenForces(ForceType.X);
        Movement.WeakenForces(ForceType.Y);
        Player.PlayerActionController.Dash.StartDashTrailEffect(false);
    }

    private void Land()
    {
        EndDive();
        if (Landing is not { } landing) return;
        PlayStep(landing);
        AttackRunner.RaiseEvent("hit_on");
    }
}
