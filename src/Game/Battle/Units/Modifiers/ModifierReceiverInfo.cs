namespace Eightfold;

/// <summary>What a receiver takes, and what it has got.</summary>
public sealed class ModifierReceiverInfo(AffectType affectType, int affectId = ModifierStat.AllReceivers, BaseStatCollection? stats = null)
{
    /// <summary>Where changes of stats go; without one there are none to change.</summary>
    public BaseStatCollection? StatCollection { get; set; } = stats;

    public List<ModifierDamage> ListModifierDamage { get; } = [];

    public List<EffectData> ListEffect { get; } = [];

    /// <summary>Whether a modifier for these is for this receiver.</summary>
    public bool Matches(AffectType type, int id) => type == affectType && (id == ModifierStat.AllReceivers || id == affectId);

    public void Add(ModifierStat modifier) => StatCollection?.AddModifier(modifier);

    public void Add(ModifierDamage modifier) => AddOnce(ListModifierDamage, modifier);

    public void Add(EffectData effect) => AddOnce(ListEffect, effect);

    public void Remove(ModifierStat modifier) => StatCollection?.RemoveModifier(modifier);

    public void Remove(ModifierDamage modifier) => ListModifierDamage.Remove(modifier);

    public void Remove(EffectData effect) => ListEffect.Remove(effect);

    /// <summary>Forgets the damage and effects it has got, before all is applied anew.</summary>
    public void Clear()
    {
        ListModifierDamage.Clear();
        ListEffect.Clear();
    }

    private static void AddOnce<T>(List<T> list, T item)
    {
        if (!list.Contains(item)) list.Add(item);
    }
}
