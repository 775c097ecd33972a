namespace Eightfold;

/// <summary>
/// Protects a unit. Depending on the id, it reduces each hit by a fraction, or keeps the unit's health from dropping
/// below a limit.
/// </summary>
public sealed class CharacterEffectGuard(EffectId id) : CharacterEffect(id)
{
    public override void ModifyDamageTaken(FinalDamage damage)
    {
        if (Id == EffectId.DamageReduction) damage.Reduce(DamageType.AllDamage, EffectData.Value);
        else damage.Limit(Unit.Stats.Health.Value - EffectData.Value * Unit.Stats.Health.Max);
    }
}
