namespace Eightfold;

/// <summary>All changes to a unit from one source: a piece of equipment, a skill or a buff.</summary>
public sealed class Modifier
{
    public List<ModifierStat> Stats { get; } = [];

    public List<ModifierDamage> Damages { get; } = [];

    public List<EffectData> Effects { get; } = [];

    public void Add(Modifier other)
    {
        Stats.AddRange(other.Stats);
        Damages.AddRange(other.Damages);
        Effects.AddRange(other.Effects);
    }
}
