namespace Eightfold;

/// <summary>
/// Changes a stat of its bearer. Coming again it does so once more, grows with its stack, or goes by what another stat is
/// then.
/// </summary>
public sealed class CharacterEffectStatChanger(EffectId id) : CharacterEffect(id)
{
    private readonly List<ModifierStat> _modifiers = [];

    protected override void Apply(bool isFirst)
    {
        if (EffectTypeId != EffectId.MultipleStatsChanger) UnApplyEffect();
        var modifier = new ModifierStat(EffectData);
        if (EffectTypeId == EffectId.ChangingStatFollowEveryOtherStat) modifier.Value = Following();
        else modifier.Value *= Stack;
        _modifiers.Add(modifier);
        Bearer.Stat.StatCollection.AddModifier(modifier);
    }

    protected override void UnApplyEffect()
    {
        foreach (var modifier in _modifiers) Bearer.Stat.StatCollection.RemoveModifier(modifier);
        _modifiers.Clear();
    }

    private float Following()
    {
        var followed = Bearer.Stat.StatCollection.GetValue(EffectData.OtherStatId);
        return EffectData.OtherValue == 0 ? 0 : Math.Min(EffectData.MaxValue, Math.Max(0, followed / EffectData.OtherValue * EffectData.Value));
    }
}
