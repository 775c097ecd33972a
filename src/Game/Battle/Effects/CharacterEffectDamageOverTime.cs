/*
 * Deals damage on each tick that the base class times; a beam also ticks at once, ignores immunity
 * to damage over time and moves its impact point every frame.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Damage over time: bleeding, poison, fire, or the beam of an enemy.</summary>
public sealed class CharacterEffectDamageOverTime(EffectId id) : CharacterEffectOverTime(id)
{
    protected override bool TicksAtOnce => IsBeam;

    private bool IsBeam => Id == EffectId.Beamed;

    public override bool CanAffect(BaseCharacterController unit) => IsBeam || !unit.EffectManager.HasEffect(EffectId.ImmuneToDamageOverTime);

    public override void OnEveryFrame(float delta)
    {
        base.OnEveryFrame(delta);
        if (IsBeam) MoveImpactPoint();
    }

    protected override void Tick() => DealDamage(Unit, IsBeam ? DamageSource.Attack : DamageSource.Effect);

    private void MoveImpactPoint()
    {
        // Does nothing if the hitbox, visual or child is missing; the base call just before may
        // have ended the effect.
        if (SourceHit?.SourceHitbox.OrNull() is { } beam && Visual.OrNull()?.Child("point") is { } point)
            point.Transform.Position = new Vector3(beam.ContactPoint(Unit), 0);
    }
}
