namespace Eightfold;

/// <summary>Shield against one type of damage. It absorbs either a total amount of damage, or a fraction of each hit while it lasts.</summary>
public sealed class CharacterEffectAbsorbDamage() : CharacterEffect(EffectId.AbsorbDamage)
{
    /// <summary>Amount of damage that can still be absorbed. For a shield without a total amount, the absorbed fraction of each hit.</summary>
    private float _amountOrFraction;

    private DamageType AbsorbedDamageType => (DamageType)EffectData.GetParamInt(ModifierParam.DamageType);

    private bool HasTotalAmount => EffectData.HasParam(ModifierParam.StatId) || EffectData.CalculationType <= CalculationType.Raw;

    public override void ModifyDamageTaken(FinalDamage damage)
    {
        if (!HasTotalAmount)
        {
            damage.Reduce(AbsorbedDamageType, _amountOrFraction);
            return;
        }
        _amountOrFraction -= damage.Absorb(AbsorbedDamageType, _amountOrFraction);
        if (_amountOrFraction <= 0) End();
    }

    protected override void ApplyChanges(bool isFirst)
    {
        var statValue = EffectData.HasParam(ModifierParam.StatId) ? Unit.Stats.StatCollection.GetValue(EffectData.GetParamInt(ModifierParam.StatId)) : 1;
        _amountOrFraction = EffectData.Value * statValue;
    }
}
