using System.Numerics;

namespace Eightfold;

/// <summary>What a unit does when it is hit: it flinches, or flies, falls and gets up.</summary>
public sealed class HitReaction(BaseCharacterController unit)
{
    /// <summary>Seconds that a flinch takes.</summary>
    private const float Flinching = 0.3f;

    /// <summary>Each step, for the three weights of a hit.</summary>
    private static readonly Curve[] Pushes = [Push(0.05f, 0.2f), Push(0.1f, 0.2f), Push(0.16f, 0.2f)];

    private static readonly Vector2[] Throws = [new(0.04f, 0.14f), new(0.06f, 0.16f), new(0.16f, 0.24f)];

    private Phase _phase;

    /// <summary>When the next phase begins; who flies has to land first.</summary>
    private double _until;
    private string _standUp = "";
    private bool _isSlammed;

    /// <summary>It lies, or is on its way there.</summary>
    public bool IsDown { get; private set; }

    public bool Lies => _phase == Phase.Lies;

    public bool IsOver => _phase == Phase.None;

    /// <summary>When it was its own master again, or was last thrown in ice.</summary>
    public double OverSince { get; private set; } = double.NegativeInfinity;

    private SpineView View => unit.SpineController.View;

    private bool IsFrozen => unit.EffectManager.HaveEffect(EffectId.Freeze);

    /// <summary>The dead and the frozen stay as they are.</summary>
    private bool CanReact => !unit.State.IsDead && !IsFrozen;

    /// <summary>A blow that doesn't throw it: it loses what it was about for a moment. Who is dazed already has nothing to lose.</summary>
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

    /// <summary>Throws it through the air.</summary>
    /// <param name="way">Of the first step; x points away from the blow.</param>
    public void Throw(Vector2 way, bool isLeft)
    {
        if (TryLaunch(View.AnimHardKnockBack, isLeft)) unit.Movement.AddForce(isLeft ? way with { X = -way.X } : way);
    }

    /// <summary>Pushes it along the ground, slower and slower.</summary>
    /// <param name="way">Of the first step.</param>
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

    /// <summary>Lifts it steadily, then lets it fall.</summary>
    public void Lift(float way, float seconds, bool isLeft)
    {
        if (TryLaunch(View.AnimKnockUp, isLeft)) unit.Movement.AddForceOverTime(Steady(way, seconds), ForceType.Y);
    }

    /// <summary>Throws it up and holds it there for a while.</summary>
    public void Float(float way, float seconds, bool isLeft)
    {
        if (TryLaunch(View.AnimKnockUp, isLeft)) unit.Start(unit.Movement.AddForceGravity(new Vector2(0, way), seconds, isForce: false, isClear: false));
    }

    /// <summary>Down to the ground, wherever it is.</summary>
    public void Slam(float way, float seconds, bool isLeft)
    {
        if (unit.State.IsGrounded) LieDown(isLeft, isSlammed: true);
        else if (TryLaunch(View.AnimKnockDownStart, isLeft))
        {
            _isSlammed = true;
            unit.Movement.AddForceOverTime(Steady(way, seconds), ForceType.Y, isFlip: true);
        }
    }

    /// <param name="isSlammed">It lies on its face, not on its back.</param>
    public void LieDown(bool isLeft, bool isSlammed)
    {
        if (!CanReact) return;
        IsDown = true;
        Begin(isLeft);
        Lie(isSlammed);
        unit.Movement.Stop();
    }

    /// <summary>It came down, thrown or dropped.</summary>
    public void Land()
    {
        unit.Movement.SetFall(false);
        if (_phase == Phase.Flies) return;
        var slide = unit.Movement.MoveVelocity.X;
        LieDown(isLeft: !unit.State.FlipChar, isSlammed: false);
        unit.Movement.MoveVelocity.X = slide;
    }

    /// <summary>Its own blow met something solid and throws it back.</summary>
    public void Rebound(string animation)
    {
        var isLeft = !unit.State.FlipChar;
        Begin(isLeft);
        Play(Phase.Staggers, animation);
        unit.Movement.AddForceOverTime(Pushes[(int)HitWeight.Light], ForceType.X, isLeft);
    }

    /// <summary>Once a frame.</summary>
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

    /// <summary>Whatever it was doing of this, it is over.</summary>
    public void End()
    {
        unit.Holds.Release(this);
        if (!IsOver) OverSince = World.Time.Now;
        _phase = Phase.None;
        IsDown = unit.Movement.IsKnockBack = false;
        // The dead fall on.
        if (unit.Movement.IsFalling && !unit.State.IsDead) unit.Movement.SetFall(false);
    }

    private static Curve Push(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, 0));

    private static Curve Steady(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, way));

    /// <summary>Off its feet, with nothing left of how it moved before.</summary>
    private bool TryLaunch(string pose, bool isLeft)
    {
        if (unit.State.IsDead) return false;
        // Whoever had it in his grip has let go.
        if (unit.EffectManager.HaveEffect(EffectId.Grabbed)) unit.EffectManager.ClearEffect(EffectId.Grabbed);
        unit.Movement.StopWithForces(ForceType.X, ForceType.Y);
        if (IsFrozen)
        {
            // In ice it flies as it stands.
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
        // It looks at who hits it.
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

        /// <summary>It is on its feet, or gets up, and will be its own master again.</summary>
        Staggers,
    }
}
