namespace Eightfold;

/// <summary>
/// Changes a stat of the unit. If it is applied again, it adds another change, scales with its stack, or is
/// recalculated from another stat, depending on the id.
/// </summary>
public sealed class CharacterEffectStatChanger(EffectId id) : CharacterEffect(id)
{
    private readonly List<ModifierStat> _modifiers = [];

    /// <summary>Number of modifiers in use. The remaining ones are kept for reuse.</summary>
    private int _activeCount;

    protected override void Apply(bool isFirst)
    {
        if (EffectTypeId != EffectId.MultipleStatsChanger) UnApplyEffect();
        if (_activeCount == _modifiers.Count) _modifiers.Add(new ModifierStat());
        var modifier = _modifiers[_activeCount++];
        modifier.CopyFrom(EffectData);
        if (EffectTypeId == EffectId.ChangingStatFollowEveryOtherStat) modifier.Value = CalculateFromOtherStat();
        else modifier.Value *= Stack;
        Unit.Stat.StatCollection.AddModifier(modifier);
    }

    protected override void UnApplyEffect()
    {
        while (_activeCount > 0) Unit.Stat.StatCollection.RemoveModifier(_modifiers[--_activeCount]);
    }

    private float CalculateFromOtherStat()
    {
        if (EffectData.IsPet) return CalculateFromPetStat();
        var followed = Unit.Stat.StatCollection.GetValue(EffectData.OtherStatId);
        var value = EffectData.OtherValue == 0 ? 0 : Math.Max(0, followed / EffectData.OtherValue * EffectData.Value);
        return EffectData.MaxValue < 0 ? value : Math.Min(EffectData.MaxValue, value);
    }

    /// <summary>Calculates the change from a stat of the hero's pet, without a limit.</summary>
    private float CalculateFromPetStat() => EffectData.OtherValue != 0 && (Unit.OrNull() as PlayerController)?.PetController.OrNull() is { } pet
        ? pet.PetStatController.StatCollection.GetValue(EffectData.OtherStatId) / EffectData.OtherValue * EffectData.Value
        : 0;
}
