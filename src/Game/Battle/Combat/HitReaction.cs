using System.Numerics;

namespace Eightfold;

/// <summary>Plays a unit's reaction to a hit: it flinches, or is knocked back, falls and gets up.</summary>
public sealed class HitReaction(BaseCharacterController unit)
{
    private const float FlinchSeconds = 0.3f;

    /// <summary>Curves that push a flinching unit back, as distance per fixed step over time. Indexed by <see cref="HitWeight"/>.</summary>
    private static readonly Curve[] FlinchCurves = [DecreasingCurve(0.05f, 0.2f), DecreasingCurve(0.1f, 0.2f), DecreasingCurve(0.16f, 0.2f)];

    /// <summary>Initial velocity of a knockback per fixed step, indexed by <see cref="HitWeight"/>.</summary>
    private static readonly Vector2[] KnockBackVelocities = [new(0.04f, 0.14f), new(0.06f, 0.16f), new(0.16f, 0.24f)];

    private Phase _phase;

    /// <summary>Earliest game time at which the next phase begins. A unit in the air has to land first.</summary>
    private double _phaseEndTime;
    private string _standUpAnimation = "";
    private bool _landsOnFace;

    /// <summary>Whether the unit has been knocked off its feet: it is falling, lying or getting up.</summary>
    public bool IsKnockedOffFeet { get; private set; }

    public bool IsLying => _phase == Phase.Lying;

    public bool IsOver => _phase == Phase.None;

    /// <summary>
    /// Game time when the last reaction ended. For a frozen unit, the time when it was last thrown counts, because it
    /// keeps its pose and shows no reaction.
    /// </summary>
    public double LastEndTime { get; private set; } = double.NegativeInfinity;

    private AnimationNames View => unit.Animator.Names;

    private bool IsFrozen => unit.EffectManager.HasEffect(EffectId.Freeze);

    /// <summary>Whether the unit can flinch or fall down. Dead and frozen units can't, but a frozen unit can still be pushed and thrown.</summary>
    private bool CanReact => !unit.State.IsDead && !IsFrozen;

    /// <summary>
    /// Reacts to a hit without knockback: interrupts the unit for a moment. Has no effect on a unit that is stunned for
    /// another reason.
    /// </summary>
    public void Flinch(HitWeight weight, bool pushesLeft)
    {
        if (!CanReact || IsKnockedOffFeet || unit.IsStunned() && _phase == Phase.None) return;
        if (!unit.State.IsGrounded && !unit.IsFlyingCharacter && !unit.IsHardCCImmune)
        {
            KnockBack(weight, pushesLeft);
            return;
        }
        Begin(pushesLeft, turnsToAttacker: unit.TurnsToAttacker);
        unit.Animator.PlayLightHit();
        SetPhase(Phase.Staggering, FlinchSeconds);
        unit.Movement.StopWalking();
        unit.Movement.AddForceOverTime(FlinchCurves[(int)weight], ForceAxis.X, pushesLeft);
    }

    public void KnockBack(HitWeight weight, bool pushesLeft) => Throw(KnockBackVelocities[(int)weight], pushesLeft);

    /// <summary>Throws the unit through the air.</summary>
    /// <param name="velocity">Initial velocity per fixed step. Positive x points away from the attacker.</param>
    public void Throw(Vector2 velocity, bool pushesLeft)
    {
        if (TryLaunch(View.AnimHardKnockBack, pushesLeft)) unit.Movement.AddImpulse(pushesLeft ? velocity with { X = -velocity.X } : velocity);
    }

    /// <summary>Pushes the unit along the ground with decreasing speed.</summary>
    /// <param name="velocity">Initial distance per fixed step.</param>
    public void Slide(float velocity, float seconds, bool pushesLeft)
    {
        if (unit.State.IsDead) return;
        if (!IsFrozen)
        {
            Begin(pushesLeft);
            unit.Animator.PlayKnockBack();
            SetPhase(Phase.Staggering, seconds);
        }
        unit.Movement.StopWithForces(ForceAxis.X);
        unit.Movement.AddForceOverTime(DecreasingCurve(velocity, seconds), ForceAxis.X, pushesLeft);
        unit.Movement.IsKnockedBack = !IsFrozen;
    }

    /// <summary>Lifts the unit at a constant speed, then lets it fall.</summary>
    public void Lift(float velocity, float seconds, bool pushesLeft)
    {
        if (TryLaunch(View.AnimKnockUp, pushesLeft)) unit.Movement.AddForceOverTime(ConstantCurve(velocity, seconds), ForceAxis.Y);
    }

    /// <summary>Throws the unit up and keeps it in the air for a while.</summary>
    public void Float(float velocity, float seconds, bool pushesLeft)
    {
        if (TryLaunch(View.AnimKnockUp, pushesLeft))
            unit.Start(unit.Movement.ThrowUpAndHold(new Vector2(0, velocity), seconds, losesControl: false, clearsVertical: false));
    }

    /// <summary>Slams the unit down to the ground.</summary>
    public void Slam(float velocity, float seconds, bool pushesLeft)
    {
        if (unit.State.IsGrounded) LieDown(pushesLeft, liesOnFace: true);
        else if (TryLaunch(View.AnimKnockDownStart, pushesLeft))
        {
            _landsOnFace = true;
            unit.Movement.AddForceOverTime(ConstantCurve(velocity, seconds), ForceAxis.Y, isReversed: true);
        }
    }

    /// <param name="liesOnFace">Whether the unit lies on its face instead of its back.</param>
    public void LieDown(bool pushesLeft, bool liesOnFace)
    {
        if (!CanReact) return;
        IsKnockedOffFeet = true;
        Begin(pushesLeft);
        PlayLying(liesOnFace);
        unit.Movement.Stop();
    }

    /// <summary>Called when a falling unit has landed. Lays it down, except after a knockback: then <see cref="OnEveryFrame"/> does that.</summary>
    public void OnLanded()
    {
        unit.Movement.SetFalling(false);
        if (_phase == Phase.InAir) return;
        var velocityX = unit.Movement.Velocity.X;
        LieDown(pushesLeft: !unit.State.IsFacingLeft, liesOnFace: false);
        unit.Movement.Velocity.X = velocityX;
    }

    /// <summary>Plays the recoil after an obstacle has blocked the unit's own attack.</summary>
    public void Rebound(string animation)
    {
        var pushesLeft = !unit.State.IsFacingLeft;
        Begin(pushesLeft);
        PlayPhase(Phase.Staggering, animation);
        unit.Movement.AddForceOverTime(FlinchCurves[(int)HitWeight.Light], ForceAxis.X, pushesLeft);
    }

    /// <summary>Must be called once per frame.</summary>
    public void OnEveryFrame()
    {
        if (_phase == Phase.None || World.Time.Now < _phaseEndTime) return;
        switch (_phase)
        {
            case Phase.InAir when unit.State.IsGrounded:
                unit.Movement.Velocity.X *= 0.5f;
                PlayLying(_landsOnFace);
                break;
            case Phase.Lying:
                unit.PlayStandUp(isQueued: false, 0, _standUpAnimation);
                SetPhase(Phase.Staggering, unit.Animator.GetAnimationDuration(_standUpAnimation));
                break;
            case Phase.Staggering:
                EndAndPlayStatusAnimation();
                break;
        }
    }

    /// <summary>Ends the current reaction without starting another animation.</summary>
    public void End()
    {
        unit.Statuses.Release(this);
        if (!IsOver) LastEndTime = World.Time.Now;
        _phase = Phase.None;
        IsKnockedOffFeet = unit.Movement.IsKnockedBack = false;
        // Dead units continue to fall.
        if (unit.Movement.IsFalling && !unit.State.IsDead) unit.Movement.SetFalling(false);
    }

    private static Curve DecreasingCurve(float velocity, float seconds) => new(new Curve.Key(0, velocity), new Curve.Key(seconds, 0));

    private static Curve ConstantCurve(float velocity, float seconds) => new(new Curve.Key(0, velocity), new Curve.Key(seconds, velocity));

    /// <summary>Starts a knockback. Clears the unit's previous movement. Returns false if the unit is dead.</summary>
    private bool TryLaunch(string animation, bool pushesLeft)
    {
        if (unit.State.IsDead) return false;
        // A knockback releases a grabbed unit.
        if (unit.EffectManager.HasEffect(EffectId.Grabbed)) unit.EffectManager.ClearEffect(EffectId.Grabbed);
        unit.Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        if (IsFrozen)
        {
            // A frozen unit keeps its pose.
            LastEndTime = World.Time.Now;
            return true;
        }
        (IsKnockedOffFeet, _landsOnFace) = (true, false);
        Begin(pushesLeft);
        unit.Animator.SetAnimation(UnitAnimator.MainTrack, animation);
        SetPhase(Phase.InAir, 0);
        unit.Movement.SetFalling(true);
        return true;
    }

    private void Begin(bool pushesLeft, bool turnsToAttacker = true)
    {
        unit.Statuses.Request(this, UnitStatus.Stunned);
        unit.StopAllActions();
        unit.Animator.ClearTracks();
        if (turnsToAttacker) unit.SetFacingLeft(!pushesLeft);
    }

    private void PlayLying(bool liesOnFace)
    {
        PlayPhase(Phase.Lying, liesOnFace && View.AnimKnockDownEnd != "" ? View.AnimKnockDownEnd : View.AnimFallEnd);
        _standUpAnimation = liesOnFace ? View.AnimStandUpFromFace : View.AnimStandUpFromBack;
    }

    private void PlayPhase(Phase phase, string animation)
    {
        unit.Animator.SetAnimation(UnitAnimator.MainTrack, animation);
        SetPhase(phase, unit.Animator.GetAnimationDuration(animation));
    }

    private void SetPhase(Phase phase, float seconds) => (_phase, _phaseEndTime) = (phase, World.Time.Now + seconds);

    private void EndAndPlayStatusAnimation()
    {
        End();
        unit.PlayStatusAnimation();
    }

    private enum Phase
    {
        None,
        InAir,
        Lying,

        /// <summary>Flinching or getting up, until the unit can act again.</summary>
        Staggering,
    }
}
