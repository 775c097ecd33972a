namespace Eightfold;

/// <summary>Stat of a hero, with the change that other equipment would bring.</summary>
public sealed class StatComparison : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <summary>Returns the change as rich text to append to a value, with a space before it; empty if there is none.</summary>
    public static string FormatChange(float change, string amount) =>
        amount is "0" or "0%" ? "" : change > 0 ? $" <color={TextColors.Good}>+{amount}</color>" : $" <color={TextColors.Bad}>–{amount}</color>";

    public void Show(StatType stat, float current, float alternative)
    {
        Label.Content = StatFormatter.GetStatName(stat);
        (current, alternative) = (Round(current), Round(alternative));
        Value.Content = StatFormatter.FormatStat(stat, current)
            + FormatChange(alternative - current, StatFormatter.FormatStat(stat, MathF.Abs(alternative - current)));

        // Percentages have no decimals, to fit into the line.
        float Round(float value) => MathF.Round(StatFormatter.RoundAsDisplayed(stat, value), 2);
    }
}
