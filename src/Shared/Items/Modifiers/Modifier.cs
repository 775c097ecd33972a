namespace Eightfold;

/// <summary>All changes to a unit from one source: a piece of equipment, a skill or a buff.</summary>
public sealed class Modifier
{
    public List<ModifierStat> ListStat { get; } = [];

    public List<ModifierDamage> ListDamage { get; } = [];

    public List<EffectData> ListEffect { get; } = [];

    public void Add(Modifier other)
    {
        ListStat.AddRange(other.ListStat);
        ListDamage.AddRange(other.ListDamage);
        ListEffect.AddRange(other.ListEffect);
    }
}
