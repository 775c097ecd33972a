namespace Eightfold;

/// <summary>
/// Changes a stat of the unit. Applying it again replaces the previous change, except with
/// <see cref="EffectId.MultipleStatsChanger"/>, which adds another one. With
/// <see cref="EffectId.StatFromOtherStat"/>, the amount depends on another stat.
/// </summary>
public sealed class CharacterEffectStatChanger(EffectId id) : CharacterEffect(id)
{
    private readonly List<ModifierStat> _modifiers = [];

    /// <summary>Number of modifiers in use, from the start of the list. The others are kept for reuse.</summary>
    private int _activeCount;

    protected override void ApplyChanges(bool isFirst)
    {
        if (Id != EffectId.MultipleStatsChanger) RevertChanges();
        if (_activeCount == _modifiers.Count) _modifiers.Add(new ModifierStat());
        var modifier = _modifiers[_activeCount++];
        modifier.CopyFrom(EffectData);
        if (Id == EffectId.StatFromOtherStat) modifier.Value = CalculateFromOtherStat();
        else modifier.Value *= StackCount;
        Unit.Stats.StatCollection.AddModifier(modifier);
    }

    protected override void RevertChanges()
    {
        while (_activeCount > 0) Unit.Stats.StatCollection.RemoveModifier(_modifiers[--_activeCount]);
    }

    private float CalculateFromOtherStat()
    {
        if (EffectData.ScalesWithPet) return CalculateFromPetStat();
        var otherStatValue = Unit.Stats.StatCollection.GetValue(EffectData.ScalingStatId);
        var value = EffectData.ScalingStatUnit == 0 ? 0 : Math.Max(0, otherStatValue / EffectData.ScalingStatUnit * EffectData.Value);
        return EffectData.MaxValue < 0 ? value : Math.Min(EffectData.MaxValue, value);
    }

    /// <summary>
    /// Calculates the change from a stat of the hero's pet. Unlike changes that depend on the unit's own stats, it has
    /// no upper limit.
    /// </summary>
    private float CalculateFromPetStat() => EffectData.ScalingStatUnit != 0 && (Unit.OrNull() as PlayerController)?.PetController.OrNull() is { } pet
        ? pet.Stats.StatCollection.GetValue(EffectData.ScalingStatId) / EffectData.ScalingStatUnit * EffectData.Value
        : 0;
}
