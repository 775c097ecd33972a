namespace Eightfold;

/// <summary>Stat of a hero, with the change that other equipment would bring.</summary>
public sealed class HeroStandStat : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <summary>Returns the change as rich text; empty if there is none.</summary>
    public static string Change(float change, string amount) =>
        amount is "0" or "0%" ? "" : change > 0 ? $" <color={Ink.Good}>+{amount}</color>" : $" <color={Ink.Bad}>–{amount}</color>";

    public void Show(StatType stat, float now, float then)
    {
        Label.Content = OptHelper.GetNameStat(stat);
        // Rounded to fit into the line.
        (now, then) = (MathF.Round(now, 2), MathF.Round(then, 2));
        Value.Content = OptHelper.GetValueStat(stat, now) + Change(then - now, OptHelper.GetValueStat(stat, MathF.Abs(then - now)));
    }
}
