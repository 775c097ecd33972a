namespace Eightfold;

/// <summary>Bonus of a piece of gear, with the minimum and maximum value that it can have.</summary>
public sealed class BonusRow : SceneComponent
{
    private RolledBonus? _shownBonus;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;
    [FromTemplate] private Text MinValue { get; set; } = null!;
    [FromTemplate] private Text MaxValue { get; set; } = null!;

    /// <summary>Minimum, maximum and bar. Awakening bonuses have no range.</summary>
    [FromTemplate] private SceneObject Range { get; set; } = null!;

    /// <summary>Bar that shows where the value lies within its range.</summary>
    [FromTemplate] private UiTransform ValueBar { get; set; } = null!;

    /// <param name="previous">The same bonus before the reroll. If set, the new value is red when lower, and otherwise green.</param>
    public void Show(RolledBonus bonus, EquipmentPiece piece, RerollKind kind, RolledBonus? previous)
    {
        Range.ActiveSelf = kind != RerollKind.Awakening;
        Value.Color = previous is null ? Color.White : bonus.Value >= previous.Value ? TextColors.Good : TextColors.Bad;
        var isNew = _shownBonus != bonus;
        _shownBonus = bonus;
        // Otherwise the previous bonus would come back when its value has stopped blinking.
        if (isNew) Value.Object.Get<TextBlink>()!.StopRoutines();
        if (kind == RerollKind.Awakening)
        {
            var stat = GameAssetPaths.AwakenBonuses.Get()![bonus.Id]!.GetModifier(bonus).Stats[0];
            (Label.Content, Value.Content) = (StatFormatter.GetStatName((StatType)stat.StatId), StatFormatter.FormatBonus(stat));
            return;
        }
        var range = AssetPaths.BonusRanges.Get()!.Find(bonus.Id, piece.Rarity)!;
        var stats = range.GetModifierStats(bonus).ToList();
        Label.Content = string.Join(", ", stats.Select(stat => StatFormatter.GetStatName((StatType)stat.StatId)));
        var value = string.Join(", ", stats.Select(StatFormatter.FormatBonus));
        // Blinks if the value has just been rerolled.
        if (previous is not null && previous.Value != bonus.Value && isNew) Value.Object.Get<TextBlink>()!.InitData(value);
        else Value.Content = value;
        MinValue.Content = StatFormatter.FormatStat(range.Stat, range.ValueRange.Min);
        MaxValue.Content = StatFormatter.FormatStat(range.Stat, range.ValueRange.Max);
        ValueBar.AnchorMax = ValueBar.AnchorMax with
        {
            X = Math.Clamp((bonus.Value - range.ValueRange.Min) / Math.Max(range.ValueRange.Max - range.ValueRange.Min, 1e-6f), 0.02f, 1)
        };
    }
}
