namespace Eightfold;

/// <summary>
/// Changes a stat of its bearer. Coming again it does so once more, grows with its stack, or goes by what another stat is
/// then.
/// </summary>
public sealed class CharacterEffectStatChanger(EffectId id) : CharacterEffect(id)
{
    private readonly List<ModifierStat> _modifiers = [];

    /// <summary>How many of them count now; the others wait for their next time.</summary>
    private int _count;

    protected override void Apply(bool isFirst)
    {
        if (EffectTypeId != EffectId.MultipleStatsChanger) UnApplyEffect();
        if (_count == _modifiers.Count) _modifiers.Add(new ModifierStat());
        var modifier = _modifiers[_count++];
        modifier.CopyFrom(EffectData);
        if (EffectTypeId == EffectId.ChangingStatFollowEveryOtherStat) modifier.Value = Following();
        else modifier.Value *= Stack;
        Bearer.Stat.StatCollection.AddModifier(modifier);
    }

    protected override void UnApplyEffect()
    {
        while (_count > 0) Bearer.Stat.StatCollection.RemoveModifier(_modifiers[--_count]);
    }

    private float Following()
    {
        if (EffectData.IsPet) return FollowingPet();
        var followed = Bearer.Stat.StatCollection.GetValue(EffectData.OtherStatId);
        var value = EffectData.OtherValue == 0 ? 0 : Math.Max(0, followed / EffectData.OtherValue * EffectData.Value);
        return EffectData.MaxValue < 0 ? value : Math.Min(EffectData.MaxValue, value);
    }

    /// <summary>What the pet at its bearer's side has of it counts, and knows no limits.</summary>
    private float FollowingPet() => EffectData.OtherValue != 0 && (Bearer.OrNull() as PlayerController)?.PetController.OrNull() is { } pet
        ? pet.PetStatController.StatCollection.GetValue(EffectData.OtherStatId) / EffectData.OtherValue * EffectData.Value
        : 0;
}
