namespace Eightfold;

/// <summary>Shield against one type of damage. It either absorbs a total amount, or a fraction of each hit for its duration.</summary>
public sealed class CharacterEffectAbsorbDamage() : CharacterEffect(EffectId.AbsorbDamage)
{
    /// <summary>Remaining amount of damage, or the absorbed fraction of each hit.</summary>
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
