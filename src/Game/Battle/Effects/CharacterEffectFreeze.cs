namespace Eightfold;

/// <summary>Freezes a unit in its hit animation.</summary>
public sealed class CharacterEffectFreeze() : CharacterEffect(EffectId.Freeze)
{
    private static readonly Color IceColor = new(0.65f, 0.81f, 0.97f);

    protected override bool IsOpenEnded => false;

    public override bool CanAffect(BaseCharacterController unit) => unit.CanBeHeld;

    protected override void ApplyChanges(bool isFirst)
    {
        if (!isFirst) return;
        Unit.HitReaction.End();
        Unit.Statuses.Request(this, UnitStatus.Stunned | UnitStatus.Rooted);
        if (Unit.EffectManager.Count(EffectId.Freeze) > 1) return;
        Unit.StopAllActions();
        Unit.Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        Unit.Animator.ClearTracks();
        // The hit animation starts first. One of its events then stops it at the frame in which the unit freezes.
        Unit.Animator.PlayLightHit(0);
        Unit.EndHitFlash();
        Unit.SkeletonAnimation.Color = IceColor;
    }

    protected override void RevertChanges()
    {
        Unit.Statuses.Release(this);
        if (Unit.EffectManager.HasEffect(EffectId.Freeze)) return;
        Unit.SkeletonAnimation.TimeScale = 1;
        Unit.ResetColors();
        BattleFx.Instance.Play("effectgfx/UnFreeze", Unit.Position2D);
        var velocity = Unit.Movement.Velocity;
        // An enemy that was thrown in the ice falls down like any other. Heroes can act at once.
        if (Unit.OrNull() is EnemyController { State.IsGrounded: false, IsFlyingCharacter: false })
            Unit.HitReaction.Throw(velocity with { X = MathF.Abs(velocity.X) }, pushesLeft: velocity.X < 0 || velocity.X == 0 && !Unit.State.IsFacingLeft);
        else Unit.PlayStatusAnimation();
    }
}
