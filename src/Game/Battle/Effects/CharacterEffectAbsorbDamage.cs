namespace Eightfold;

/// <summary>Shield against one type of damage. It either absorbs a total amount, or a fraction of each hit for its duration.</summary>
public sealed class CharacterEffectAbsorbDamage() : CharacterEffect(EffectId.AbsorbDamage)
{
    /// <summary>Remaining amount of damage, or the absorbed fraction of each hit.</summary>
    private float _left;

    private DamageType Kind => (DamageType)EffectData.GetParamInt(OptParamType.DamageType);

    private bool IsPool => EffectData.IsContainParam(OptParamType.StatId) || EffectData.CalculationType <= CalculationType.Raw;

    public override void ProcessDamageTake(FinalDamage damage)
    {
        if (!IsPool)
        {
            damage.Reduce(Kind, _left);
            return;
        }
        _left -= damage.Absorb(Kind, _left);
        if (_left <= 0) BaseHide();
    }

    protected override void Apply(bool isFirst)
    {
        var amount = EffectData.IsContainParam(OptParamType.StatId) ? Bearer.Stat.StatCollection.GetValue(EffectData.GetParamInt(OptParamType.StatId)) : 1;
        _left = EffectData.Value * amount;
    }
}
