namespace Eightfold;

/// <summary>Bonus of a piece of gear, with the minimum and maximum value that it can have.</summary>
public sealed class BonusRow : SceneComponent
{
    private PlayerItemOpt? _shownBonus;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;
    [FromTemplate] private Text MinValue { get; set; } = null!;
    [FromTemplate] private Text MaxValue { get; set; } = null!;
    [FromTemplate] private SceneObject Range { get; set; } = null!;

    /// <summary>Bar that shows where the value lies within its range.</summary>
    [FromTemplate] private UiTransform ValueBar { get; set; } = null!;

    /// <param name="previous">The same bonus before the reroll. If set, the new value is green when higher and red when lower.</param>
    public void Show(PlayerItemOpt bonus, PlayerEquipment piece, RollKind kind, PlayerItemOpt? previous)
    {
        Range.ActiveSelf = kind != RollKind.Awakening;
        if (kind == RollKind.Awakening)
        {
            var stat = GameLoaders.AwakenOpts.Get()![bonus.Id]!.GetModifier(bonus).ListStat[0];
            (Label.Content, Value.Content) = (OptHelper.GetNameStat((StatType)stat.StatId), OptHelper.GetValueBonus(stat));
            return;
        }
        var range = Loaders.SubOpts.Get()!.Find(bonus.Id, piece.Rarity)!;
        var stats = range.GetModifierStats(bonus).ToList();
        Label.Content = string.Join(", ", stats.Select(stat => OptHelper.GetNameStat((StatType)stat.StatId)));
        var value = string.Join(", ", stats.Select(OptHelper.GetValueBonus));
        // Blinks if the value has just been rerolled.
        if (previous is not null && previous.Value != bonus.Value && _shownBonus != bonus) Value.Object.Get<TextBlink>()!.InitData(value);
        else Value.Content = value;
        _shownBonus = bonus;
        Value.Color = previous is null ? Color.White : bonus.Value >= previous.Value ? TextColors.Good : TextColors.Bad;
        (MinValue.Content, MaxValue.Content) = (OptHelper.GetValueStat(range.Stat, range.Value.Min), OptHelper.GetValueStat(range.Stat, range.Value.Max));
        ValueBar.AnchorMax = ValueBar.AnchorMax with
        {
            X = Math.Clamp((bonus.Value - range.Value.Min) / Math.Max(range.Value.Max - range.Value.Min, 1e-6f), 0.02f, 1)
        };
    }
}
