namespace Eightfold;

/// <summary>Air combo. A step can dive to the ground and hit again on landing.</summary>
public class BaseAirAttack : DamagingAction
{
    /// <summary>Vertical velocity of a dive in units per fixed step, over time in seconds.</summary>
    private static readonly Curve DiveCurve = new(new Curve.Key(0, 0), new Curve.Key(0.15f, -2));

    private bool _isDiving;

    /// <summary>Number of attacks since the hero left the ground.</summary>
    private int _airAttackCount;

    public int NextStepIndex { get; protected set; }

    /// <summary>Attack step that plays on landing after a dive; null for none.</summary>
    public AttackStep? LandingStep { get; set; }

    /// <summary>Horizontal distance per unit of height in a dive, if the player steers it.</summary>
    public float DiveSlope { get; set; }

    /// <summary>Fraction of the movement speed that remains during an air attack.</summary>
    public float MoveSpeedFactor { get; set; } = 0.5f;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (LandingStep is { } landing) PrepareStep(landing);
        hero.State.SubscribeGrounded(isGrounded =>
        {
            if (!isGrounded) ResetCombo();
            else if (_isDiving && State.IsAirAttacking) Land();
        }).AddTo(this);
    }

    public override bool Execute()
    {
        if (!State.CanStartActions || State.IsUsingSkill || State.IsAttacking || State.IsAirAttacking || State.IsDashAttacking) return false;
        PlayNextStep();
        return true;
    }

    protected virtual void PlayNextStep()
    {
        State.IsAirAttacking = true;
        _isDiving = false;
        Movement.Stop();
        var step = Steps[NextStepIndex];
        Hero.SkeletonAnimation.TimeScale = step.AirPlaybackSpeed > 0 ? step.AirPlaybackSpeed : Hero.Stats.AttackSpeed.Value;
        PlayStep(step);
        _airAttackCount++;
        NextStepIndex = (NextStepIndex + 1) % Steps.Count;
        Hero.CombatEvents.RaiseEvent(CharacterEventType.OnUseAttack);
    }

    protected internal override void OnAnimationEnd(TrackEntry entry)
    {
        if (entry == CurrentAnimation) EndAttack();
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry != CurrentAnimation) return;
        if (name == "bounce")
        {
            // Only the first combo of a jump slows the fall. A hero who has landed already stays on the ground.
            if (_airAttackCount <= Steps.Count && !State.IsGrounded) Movement.AddForceOverTime(CurrentStep.Lift, ForceAxis.Y);
        }
        else if (name == "fall" && State.IsGrounded) Land();
        else if (name == "fall")
        {
            _isDiving = true;
            // At a high attack speed, the animation would end before the hero lands.
            Hero.SkeletonAnimation.TimeScale = 1;
            Hero.PlayerActionController.Dash.SetTrailActive(true);
            Movement.AddForceUntilCleared(DiveCurve, ForceAxis.Y);
            SteerDive(Hero.InputHandler.MoveInput);
        }
    }

    protected override void EndEarly() => EndAttack();

    protected virtual void EndAttack()
    {
        if (!State.IsAirAttacking) return;
        State.IsAirAttacking = false;
        Hero.SkeletonAnimation.TimeScale = 1;
        if (PlayerState.IsDashing) return;
        EndDive();
        AttackRunner.EndStep();
        Hero.CombatEvents.RaiseEvent(CharacterEventType.OnEndAttack);
    }

    /// <summary>Starts a new combo when the hero leaves the ground.</summary>
    private void ResetCombo()
    {
        EndAttack();
        NextStepIndex = _airAttackCount = 0;
    }

    private void SteerDive(float moveInput)
    {
        if (moveInput == 0 || DiveSlope == 0) return;
        Hero.SetFacingLeft(moveInput < 0);
        Movement.AddForceUntilCleared(DiveCurve, ForceAxis.X, isReversed: moveInput > 0, amplifier: DiveSlope);
    }

    private void EndDive()
    {
        if (!_isDiving) return;
        _isDiving = false;
        Movement.RemoveForces(ForceAxis.X);
        Movement.RemoveForces(ForceAxis.Y);
        Hero.PlayerActionController.Dash.SetTrailActive(false);
    }

    private void Land()
    {
        EndDive();
        if (LandingStep is not { } landing) return;
        Hero.SkeletonAnimation.TimeScale = Hero.Stats.AttackSpeed.Value;
        PlayStep(landing);
        AttackRunner.RaiseEvent("hit_on");
    }
}
