namespace Eightfold;

/// <summary>Type and id that a modifier receiver matches, and the modifiers that it has received.</summary>
public sealed class ModifierReceiverInfo(AffectType affectType, int affectId = ModifierStat.AllSkills, BaseStatCollection? stats = null)
{
    /// <summary>Stats that modifiers change. Null if the receiver has none.</summary>
    public BaseStatCollection? StatCollection { get; set; } = stats;

    public List<ModifierDamage> DamageModifiers { get; } = [];

    public List<EffectData> Effects { get; } = [];

    /// <summary>Whether a modifier with this type and id is for this receiver.</summary>
    public bool Matches(AffectType type, int id) => type == affectType && (id == ModifierStat.AllSkills || id == affectId);

    public void Add(ModifierStat modifier) => StatCollection?.AddModifier(modifier);

    public void Add(ModifierDamage modifier) => AddOnce(DamageModifiers, modifier);

    public void Add(EffectData effect) => AddOnce(Effects, effect);

    public void Remove(ModifierStat modifier) => StatCollection?.RemoveModifier(modifier);

    public void Remove(ModifierDamage modifier) => DamageModifiers.Remove(modifier);

    public void Remove(EffectData effect) => Effects.Remove(effect);

    /// <summary>Removes all damage modifiers and status effects, before they are applied again.</summary>
    public void Clear()
    {
        DamageModifiers.Clear();
        Effects.Clear();
    }

    private static void AddOnce<T>(List<T> list, T item)
    {
        if (!list.Contains(item)) list.Add(item);
    }
}
