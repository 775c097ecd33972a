namespace Eightfold;

/// <summary>Bonus of a piece of gear, with the minimum and maximum value that it can have.</summary>
public sealed class BonusRow : SceneComponent
{
    private PlayerItemOpt? _shownBonus;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;
    [FromTemplate] private Text Least { get; set; } = null!;
    [FromTemplate] private Text Most { get; set; } = null!;
    [FromTemplate] private SceneObject Range { get; set; } = null!;

    /// <summary>Bar that shows where the value lies within its range.</summary>
    [FromTemplate] private UiTransform Reached { get; set; } = null!;

    /// <param name="previous">The same bonus before the reroll. If set, the new value is green when higher and red when lower.</param>
    public void Show(PlayerItemOpt option, PlayerEquipment piece, RollKind kind, PlayerItemOpt? previous)
    {
        Range.ActiveSelf = kind != RollKind.Awakening;
        if (kind == RollKind.Awakening)
        {
            var bonus = GameLoaders.AwakenOpts.Get()![option.Id]!.GetModifier(option).ListStat[0];
            (Label.Content, Value.Content) = (OptHelper.GetNameStat((StatType)bonus.StatId), OptHelper.GetValueBonus(bonus));
            return;
        }
        var range = Loaders.SubOpts.Get()!.Find(option.Id, piece.Rarity)!;
        var bonuses = range.GetModifierStats(option).ToList();
        Label.Content = string.Join(", ", bonuses.Select(bonus => OptHelper.GetNameStat((StatType)bonus.StatId)));
        var value = string.Join(", ", bonuses.Select(OptHelper.GetValueBonus));
        // Blinks if the value has just been rerolled.
        if (previous is not null && previous.Value != option.Value && _shownBonus != option) Value.Object.Get<TextBlink>()!.InitData(value);
        else Value.Content = value;
        _shownBonus = option;
        Value.Color = previous is null ? Color.White : option.Value >= previous.Value ? TextColors.Good : TextColors.Bad;
        (Least.Content, Most.Content) = (OptHelper.GetValueStat(range.Stat, range.Value.Min), OptHelper.GetValueStat(range.Stat, range.Value.Max));
        Reached.AnchorMax = Reached.AnchorMax with
        {
            X = Math.Clamp((option.Value - range.Value.Min) / Math.Max(range.Value.Max - range.Value.Min, 1e-6f), 0.02f, 1)
        };
    }
}
