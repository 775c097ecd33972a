using System.Numerics;

namespace Eightfold;

/// <summary>What a unit does when it is hit: it flashes and flinches, or flies, falls and gets up.</summary>
public sealed class HitReaction(BaseCharacterController unit)
{
    /// <summary>Each step, for the three weights of a hit.</summary>
    private static readonly Curve[] Pushes = [Push(0.05f, 0.2f), Push(0.1f, 0.2f), Push(0.16f, 0.2f)];

    private static readonly Vector2[] Throws = [new(0.04f, 0.14f), new(0.06f, 0.16f), new(0.16f, 0.24f)];

    private Routine? _running;
    private bool _isHeld;

    /// <summary>It lies, or is on its way there.</summary>
    public bool IsDown { get; private set; }

    private SpineView View => unit.SpineController.View;

    /// <summary>The dead and the frozen stay as they are.</summary>
    private bool CanReact => !unit.State.IsDead && !unit.EffectManager.HaveEffect(EffectId.Freeze);

    public void Show(HitWeight weight, Color color) => unit.SkeletonAnimation.Object.Get<HitShock>().OrNull()?.Begin(weight, color);

    /// <summary>A blow that doesn't throw it: it loses what it was about for a moment. Who is dazed already has nothing to lose.</summary>
    public void Flinch(HitWeight weight, bool isLeft)
    {
        if (!CanReact || IsDown || unit.IsStunned() && !_isHeld) return;
        if (!unit.State.IsGrounded) Fly(weight, isLeft);
        else Begin(Recover(), isLeft);
        if (unit.State.IsGrounded) unit.Movement.AddForceOverTime(Pushes[(int)weight], ForceType.X, isLeft);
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
        if (!CanReact) return;
        Begin(Skid(seconds), isLeft);
        unit.Movement.Stop();
        unit.Movement.ClearForces(ForceType.X);
        unit.Movement.AddForceOverTime(Push(way, seconds), ForceType.X, isLeft);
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
        if (unit.State.IsGrounded) LieDown(isLeft);
        else if (TryLaunch(View.AnimKnockDownStart, isLeft)) unit.Movement.AddForceOverTime(Steady(way, seconds), ForceType.Y, isFlip: true);
    }

    public void LieDown(bool isLeft)
    {
        if (!CanReact) return;
        IsDown = true;
        Begin(LieAndGetUp(), isLeft);
        unit.Movement.Stop();
    }

    /// <summary>Its own blow met something solid and throws it back.</summary>
    public void Rebound(string animation)
    {
        var isLeft = !unit.State.FlipChar;
        Begin(PlayOut(animation), isLeft);
        unit.Movement.AddForceOverTime(Pushes[(int)HitWeight.Light], ForceType.X, isLeft);
    }

    /// <summary>Whatever it was doing of this, it is over.</summary>
    public void End()
    {
        _running?.Stop();
        if (_isHeld) unit.EndBeStunned();
        _isHeld = IsDown = false;
    }

    private static Curve Push(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, 0));

    private static Curve Steady(float way, float seconds) => new(new Curve.Key(0, way), new Curve.Key(seconds, way));

    /// <summary>Off its feet, with nothing left of how it moved before.</summary>
    private bool TryLaunch(string pose, bool isLeft)
    {
        if (!CanReact) return false;
        IsDown = true;
        Begin(FlyAndGetUp(pose), isLeft);
        unit.Movement.Stop();
        unit.Movement.ClearForces(ForceType.X);
        unit.Movement.ClearForces(ForceType.Y);
        unit.State.IsGrounded = false;
        return true;
    }

    private void Begin(IEnumerator<Wait> reaction, bool isLeft)
    {
        _running?.Stop();
        if (!_isHeld) unit.BeStunned();
        _isHeld = true;
        unit.StopAllActions();
        unit.SpineController.ClearTracks();
        // It looks at who hits it.
        unit.SetPlayerFlip(!isLeft);
        _running = unit.Start(reaction);
    }

    private IEnumerator<Wait> Recover()
    {
        unit.SpineController.CallAnimOnHit();
        yield return Wait.Seconds(0.3f);
        Finish();
    }

    private IEnumerator<Wait> Skid(float seconds)
    {
        unit.SpineController.CallAnimSoftKnockBack();
        yield return Wait.Seconds(seconds);
        Finish();
    }

    private IEnumerator<Wait> PlayOut(string animation)
    {
        yield return Play(animation);
        Finish();
    }

    private IEnumerator<Wait> FlyAndGetUp(string pose)
    {
        unit.SpineController.SetAnimation(SpineController.MainTrack, pose);
        yield return Wait.NextFrame;
        while (!unit.State.IsGrounded) yield return Wait.NextFrame;
        unit.Movement.MoveVelocity.X *= 0.5f;
        yield return Play(View.AnimFallEnd);
        yield return Play(View.AnimStandUp_Up);
        Finish();
    }

    private IEnumerator<Wait> LieAndGetUp()
    {
        yield return Play(View.AnimKnockDownEnd != "" ? View.AnimKnockDownEnd : View.AnimFallEnd);
        yield return Play(View.AnimStandUp_Down);
        Finish();
    }

    private Wait Play(string animation)
    {
        unit.SpineController.SetAnimation(SpineController.MainTrack, animation);
        return Wait.Seconds(unit.SpineController.GetAnimationDuration(animation));
    }

    private void Finish()
    {
        End();
        // Stunned before and still.
        if (unit.IsStunned()) unit.SpineController.SetAnimation(SpineController.MainTrack, View.Stunned, isLoop: true);
        else unit.SetAnimIdle();
    }
}
