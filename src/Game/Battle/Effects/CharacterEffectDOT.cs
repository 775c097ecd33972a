/*
 * Damages the bearer on each tick; a Beamed effect also ignores ImmuneToCc, deals its damage as an
 * attack, and moves a point of its visual to where the ray meets the bearer.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Damage over time: bleeding, poison, fire, or the beam of an enemy.</summary>
public sealed class CharacterEffectDOT(EffectId id) : CharacterEffectOverTime(id)
{
    protected override bool BeginsAtOnce => IsRay;

    private bool IsRay => EffectTypeId == EffectId.Beamed;

    public override bool CanAffect(BaseCharacterController unit) => IsRay || !unit.EffectManager.HaveEffect(EffectId.ImmuneToCc);

    public override void OnEveryFrame(float delta)
    {
        base.OnEveryFrame(delta);
        if (IsRay) ShowWhereItMeets();
    }

    protected override void Tick() => DealDamage(Bearer, IsRay ? DamageSource.Attack : DamageSource.Effect);

    private void ShowWhereItMeets()
    {
        // Without a source controller or a child named "point", nothing is moved.
        if (DamageAttacker?.SourceDamageController.OrNull() is { } ray && Shown.OrNull()?.Child("point") is { } point)
            point.Transform.Position = new Vector3(ray.MeetingPoint(Bearer), 0);
    }
}
