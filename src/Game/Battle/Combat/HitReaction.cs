using System.Numerics;

namespace Eightfold;

/// <summary>What a unit does when it is hit: it flashes and flinches, or flies, falls and gets up.</summary>
public sealed class HitReaction(BaseCharacterController unit)
{
    /// <summary>Each step, for the three weights of a hit.</summary>
    private static readonly Curve[] Pushes = [Push(0.05f), Push(0.1f), Push(0.16f)];

    private static readonly Vector2[] Throws = [new(0.04f, 0.14f), new(0.06f, 0.16f), new(0.16f, 0.24f)];

    private Routine? _running;
    private bool _isHeld;

    /// <summary>It lies, or is on its way there.</summary>
    public bool IsDown { get; private set; }

    public void Show(HitWeight weight, Color color) => unit.SkeletonAnimation.Object.Get<HitShock>().OrNull()?.Begin(weight, color);

    /// <summary>A blow that doesn't throw it: it loses what it was about for a moment.</summary>
    public void Flinch(HitWeight weight, bool isLeft)
    {
        if (unit.State.IsDead || IsDown) return;
        if (!unit.State.IsGrounded) Fly(weight, isLeft);
        else Begin(Recover(), isLeft);
        if (unit.State.IsGrounded) unit.Movement.AddForceOverTime(Pushes[(int)weight], ForceType.X, isLeft);
    }

    public void Fly(HitWeight weight, bool isLeft)
    {
        if (unit.State.IsDead) return;
        IsDown = true;
        Begin(FlyAndGetUp(), isLeft);
        var way = Throws[(int)weight];
        unit.Movement.Stop();
        unit.Movement.ClearForces(ForceType.X);
        unit.Movement.ClearForces(ForceType.Y);
        unit.Movement.AddForce(way with { X = isLeft ? -way.X : way.X }, isClear: true);
        unit.State.IsGrounded = false;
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

    private static Curve Push(float way) => new(new Curve.Key(0, way), new Curve.Key(0.2f, 0));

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

    private IEnumerator<Wait> PlayOut(string animation)
    {
        unit.SpineController.SetAnimation(SpineController.MainTrack, animation);
        yield return Wait.Seconds(unit.SpineController.GetAnimationDuration(animation));
        Finish();
    }

    private IEnumerator<Wait> FlyAndGetUp()
    {
        var spine = unit.SpineController;
        var view = spine.View;
        spine.SetAnimation(SpineController.MainTrack, view.AnimHardKnockBack);
        yield return Wait.NextFrame;
        while (!unit.State.IsGrounded) yield return Wait.NextFrame;
        unit.Movement.MoveVelocity.X *= 0.5f;
        spine.SetAnimation(SpineController.MainTrack, view.AnimFallEnd);
        yield return Wait.Seconds(spine.GetAnimationDuration(view.AnimFallEnd));
        spine.SetAnimation(SpineController.MainTrack, view.AnimStandUp_Up);
        yield return Wait.Seconds(spine.GetAnimationDuration(view.AnimStandUp_Up));
        Finish();
    }

    private void Finish()
    {
        End();
        unit.SetAnimIdle();
    }
}
