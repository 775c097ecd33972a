namespace Eightfold;

/// <summary>Keeps a part of every hit off its bearer: a share of it, or what would take more health than it allows.</summary>
public sealed class CharacterEffectGuard(EffectId id) : CharacterEffect(id)
{
    public override void ProcessDamageTake(FinalDamage damage)
    {
        if (EffectTypeId == EffectId.Boss5Shield) damage.Reduce(DamageType.AllDamage, EffectData.Value);
        else damage.Limit(Bearer.Stat.Health.Value - EffectData.Value * Bearer.Stat.Health.Max);
    }
}
