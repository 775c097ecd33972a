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
        // Rounded to fit into the line.
        (current, alternative) = (MathF.Round(current, 2), MathF.Round(alternative, 2));
        Value.Content = StatFormatter.FormatStat(stat, current)
            + FormatChange(alternative - current, StatFormatter.FormatStat(stat, MathF.Abs(alternative - current)));
    }
}
