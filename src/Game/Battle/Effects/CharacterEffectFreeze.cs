namespace Eightfold;

/// <summary>Freezes a unit in its hit animation.</summary>
public sealed class CharacterEffectFreeze() : CharacterEffect(EffectId.Freeze)
{
    private static readonly Color Ice = new(0.65f, 0.81f, 0.97f);

    protected override bool IsOpenEnded => false;

    public override bool CanAffect(BaseCharacterController unit) => unit.CanBeHeld;

    protected override void Apply(bool isFirst)
    {
        if (!isFirst) return;
        Bearer.HitReaction.End();
        Bearer.Holds.Request(this, Hold.Stunned);
        if (Bearer.EffectManager.Count(EffectId.Freeze) > 1) return;
        Bearer.Movement.Stop();
        Bearer.StopAllActions();
        Bearer.SpineController.ClearTracks();
        // An event in the hit animation defines the frame in which the unit freezes.
        Bearer.SpineController.CallAnimOnHit(0);
        Bearer.StopTakeDamageColor();
        Bearer.SkeletonAnimation.Color = Ice;
    }

    protected override void UnApplyEffect()
    {
        Bearer.Holds.Release(this);
        if (Bearer.EffectManager.HaveEffect(EffectId.Freeze)) return;
        Bearer.SkeletonAnimation.TimeScale = 1;
        Bearer.ClearColorObject();
        BattleFx.Instance.Play("effectgfx/UnFreeze", Bearer.Position2D);
        Bearer.ShowWhatHoldsIt();
    }
}
