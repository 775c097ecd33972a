namespace Eightfold;

/// <summary>Whoever hurts its bearer gets a share back.</summary>
public sealed class CharacterEffectReflect() : CharacterEffect(EffectId.Reflect)
{
    public override void OnTakeDamage(FinalDamage damage)
    {
        if (damage.Total <= 0 || damage.Attacker.Unit.OrNull() is not { CanHurt: true } attacker) return;
        // It comes from nobody, or two who reflect would never end.
        attacker.TakeDamage.Execute(new DamageAttacker
        {
            StatCollection = DamageAttacker?.StatCollection, DamageSourceType = DamageSource.Effect,
            ListModifierDamage =
            [
                new ModifierDamage
                {
                    CalculationType = CalculationType.Raw, DamageType = (DamageType)EffectData.GetParamInt(OptParamType.DamageType),
                    StatValue = damage.Total * EffectData.Value,
                },
            ],
        });
    }
}
