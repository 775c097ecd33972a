namespace Eightfold;

/// <summary>A shield. It takes all damage of its kind until it is used up, or a share of it until its time is over.</summary>
public sealed class CharacterEffectAbsorbDamage() : CharacterEffect(EffectId.AbsorbDamage)
{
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
