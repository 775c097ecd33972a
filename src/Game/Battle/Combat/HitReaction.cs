using System.Numerics;

namespace Eightfold;

/// <summary>Plays a unit's reaction to a hit: it flinches, or is knocked back, falls and gets up.</summary>
public sealed class HitReaction(BaseCharacterController unit)
{
    private const float Flinching = 0.3f;

    /// <summary>Movement per fixed step when flinching, for each <see cref="HitWeight"/>.</summary>
    private static readonly Curve[] Pushes = [Push(0.05f, 0.2f), Push(0.1f, 0.2f), Push(0.16f, 0.2f)];

    private static readonly Vector2[] Throws = [new(0.04f, 0.14f), new(0.06f, 0.16f), new(0.16f, 0.24f)];

    private Phase _phase;

    /// <summary>Game time at which the next phase begins. A unit in the air has to land first.</summary>
    private double _until;
    private string _standUp = "";
    private bool _isSlammed;

    /// <summary>Whether the unit is lying, or falling after a knockback.</summary>
    public bool IsDown { get; private set; }

    public bool Lies => _phase == Phase.Lies;

    public bool IsOver => _phase == Phase.None;

    /// <summary>Game time when the last reaction ended, or when the unit was last thrown while frozen.</summary>
    public double OverSince { get; private set; } = double.NegativeInfinity;

    private SpineView View => unit.SpineController.View;

    private bool IsFrozen => unit.EffectManager.HaveEffect(EffectId.Freeze);

    /// <summary>Dead and frozen units don't react.</summary>
    private bool CanReact => !unit.State.IsDead && !IsFrozen;

    /// <summary>
    /// Reacts to a hit without knockback: interrupts the unit for a moment. Has no effect on a unit that is stunned for
    /// another reason.
    /// </summary>
    public void Flinch(HitWeight weight, bool isLeft)
    {
        if (!CanReact || IsDown || unit.IsStunned() && _phase == Phase.None) return;
        if (!unit.State.IsGrounded && !unit.IsFlyingCharacter)
        {
            Fly(weight, isLeft);
            return;
        }
        Begin(isLeft, turns: unit.TurnsToBlows);
        unit.SpineController.CallAnimOnHit();
        GoOn(Phase.Staggers, Flinching);
        unit.Movement.ClearMoveInput();
        unit.Movement.AddForceOverTime(Pushes[(int)weight], ForceType.X, isLeft);
    }

    public void Fly(HitWeight weight, bool isLeft) => Throw(Throws[(int)weight], isLeft);

    /// <summary>Throws the unit through the air.</summary>
    /// <param name="way">Initial velocity per fixed step. Positive x points away from the attacker.</param>
    public void Throw(Vector2 way, bool isLeft)
    {
        if (TryLaunch(View.AnimHardKnockBack, isLeft)) unit.Movement.AddForce(isLeft ? way with { X = -way.X } : way);
    }

    /// <summary>Pushes the unit along the ground with decreasing speed.</summary>
    /// <param name="way">Initial distance per fixed step.</param>
    public void Slide(float way, float seconds, bool isLeft)
    {
        if (unit.State.IsDead) return;
        if (!IsFrozen)
        {
            Begin(isLeft);
            unit.SpineController.CallAnimSoftKnockBack();
            GoOn(Phase.Staggers, seconds);
        }
        unit.Movement.StopWithForces(ForceType.X);
        unit.Movement.AddForceOverTime(Push(way, seconds), ForceType.X, isLeft);
        unit.Movement.IsKnockBack = !IsFrozen;
    }

    /// <summary>Lifts the unit at a constant speed, then lets it fall.</summary>
    public void Lift(float way, float seconds, bool isLeft)
    {
        if (TryLaunch(View.AnimKnockUp, isLeft)) unit.Movement.AddForceOverTime(Steady(way, seconds), ForceType.Y);
    }

    /// <summary>Throws the unit up and keeps it in the air for a while.</summary>
    public void Float(float way, float seconds, bool isLeft)
    {
        if (TryLaunch(View.AnimKnockUp, isLeft)) unit.Start(unit.Movement.AddForceGravity(new Vector2(0, way), seconds, isForce: false, isClear: false));
    }

    /// <summary>Slams the unit down to the ground.</summary>
    public void Slam(float way, float seconds, bool isLeft)
    {
        if (unit.State.IsGrounded) LieDown(isLeft, isSlammed: true);
        else if (TryLaunch(View.AnimKnockDownStart, isLeft))
        {
            _isSlammed = true;
            unit.Movement.AddForceOverTime(Steady(way, seconds), ForceType.Y, isFlip: true);
        }
    }

    /// <param name="isSlammed">Whether the unit lies on its face instead of its back.</param>
    public void LieDown(bool isLeft, bool isSlammed)
    {
        if (!CanReact) return;
        IsDown = true;
        Begin(isLeft);
        Lie(isSlammed);
        unit.Movement.Stop();
    }

    /// <summary>Called when the unit has landed after being thrown or dropped.</summary>
    public void Land()
    {
        unit.Movement.SetFall(false);
        if (_phase == Phase.Flies) return;
        var slide = unit.Movement.MoveVelocity.X;
        LieDown(isLeft: !unit.State.FlipChar, isSlammed: false);
        unit.Movement.MoveVelocity.X = slide;
    }

    /// <summary>Reacts to an attack of the unit's own that was blocked by an obstacle.</summary>
    public void Rebound(string animation)
    {
        var isLeft = !unit.State.FlipChar;
        Begin(isLeft);
        Play(Phase.Staggers, animation);
        unit.Movement.AddForceOverTime(Pushes[(int)HitWeight.Light], ForceType.X, isLeft);
    }

    /// <summary>Must be called once per frame.</summary>
    public void OnEveryFrame()
    {
        if (_phase == Phase.None || World.Time.Now < _until) return;
        switch (_phase)
        {
            case Phase.Flies when unit.State.IsGrounded:
                unit.Movement.MoveVelocity.X *= 0.5f;
                Lie(_isSlammed);
                break;
            case Phase.Lies:
                unit.CallAnimStandUp(addAnim: false, 0, _standUp);
                GoOn(Phase.Staggers, unit.SpineController.GetAnimationDuration(_standUp));
                break;
            case Phase.Staggers:
                Finish();
                break;
        }
    }

    /// <summary>Ends the current reaction.</summary>
    public void End()
    {
        unit.Holds.Release(this);
        if (!IsOver) OverSince = World.Time.Now;
        _phase = Phase.None;
        IsDown = unit.Movement.IsKnockBack = false;
        // Dead units continue to fall.
        if (unit.Movement.IsFalling && !unit.State.IsDead) unit.Movement.SetFall(false);
    }

    private static Curve Push(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, 0));

    private static Curve Steady(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, way));

    /// <summary>Starts a knockback. Clears the unit's previous movement.</summary>
    private bool TryLaunch(string pose, bool isLeft)
    {
        if (unit.State.IsDead) return false;
        // A knockback releases a grabbed unit.
        if (unit.EffectManager.HaveEffect(EffectId.Grabbed)) unit.EffectManager.ClearEffect(EffectId.Grabbed);
        unit.Movement.StopWithForces(ForceType.X, ForceType.Y);
        if (IsFrozen)
        {
            // A frozen unit keeps its pose.
            OverSince = World.Time.Now;
            return true;
        }
        (IsDown, _isSlammed) = (true, false);
        Begin(isLeft);
        unit.SpineController.SetAnimation(SpineController.MainTrack, pose);
        GoOn(Phase.Flies, 0);
        unit.Movement.SetFall(true);
        return true;
    }

    private void Begin(bool isLeft, bool turns = true)
    {
        unit.Holds.Request(this, Hold.Stunned);
        unit.StopAllActions();
        unit.SpineController.ClearTracks();
        if (turns) unit.SetPlayerFlip(!isLeft);
    }

    private void Lie(bool isSlammed)
    {
        Play(Phase.Lies, isSlammed && View.AnimKnockDownEnd != "" ? View.AnimKnockDownEnd : View.AnimFallEnd);
        _standUp = isSlammed ? View.AnimStandUp_Up : View.AnimStandUp_Down;
    }

    private void Play(Phase phase, string animation)
    {
        unit.SpineController.SetAnimation(SpineController.MainTrack, animation);
        GoOn(phase, unit.SpineController.GetAnimationDuration(animation));
    }

    private void GoOn(Phase phase, float seconds) => (_phase, _until) = (phase, World.Time.Now + seconds);

    private void Finish()
    {
        End();
        unit.ShowWhatHoldsIt();
    }

    private enum Phase
    {
        None,
        Flies,
        Lies,

        /// <summary>Flinching or getting up, until the unit can act again.</summary>
        Staggers,
    }
}
