namespace Eightfold;

/// <summary>All that one source changes about a unit: a piece of gear, a skill, a buff.</summary>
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
