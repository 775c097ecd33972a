namespace Eightfold;

/// <summary>Shield against one type of damage. It absorbs either a total amount of damage, or a fraction of each hit while it lasts.</summary>
public sealed class CharacterEffectAbsorbDamage() : CharacterEffect(EffectId.AbsorbDamage)
{
    /// <summary>Amount of damage that can still be absorbed. For a shield without a total amount, the absorbed fraction of each hit.</summary>
    private float _remainingAmount;

    private DamageType AbsorbedDamageType => (DamageType)EffectData.GetParamInt(OptParamType.DamageType);

    private bool HasTotalAmount => EffectData.IsContainParam(OptParamType.StatId) || EffectData.CalculationType <= CalculationType.Raw;

    public override void ProcessDamageTake(FinalDamage damage)
    {
        if (!HasTotalAmount)
        {
            damage.Reduce(AbsorbedDamageType, _remainingAmount);
            return;
        }
        _remainingAmount -= damage.Absorb(AbsorbedDamageType, _remainingAmount);
        if (_remainingAmount <= 0) BaseHide();
    }

    protected override void Apply(bool isFirst)
    {
        var amount = EffectData.IsContainParam(OptParamType.StatId) ? Unit.Stat.StatCollection.GetValue(EffectData.GetParamInt(OptParamType.StatId)) : 1;
        _remainingAmount = EffectData.Value * amount;
    }
}
