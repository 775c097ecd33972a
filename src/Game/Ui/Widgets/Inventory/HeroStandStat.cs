namespace Eightfold;

/// <summary>One stat of a hero, and what would become of it.</summary>
public sealed class HeroStandStat : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    /// <summary>Rich text: empty for what stays the same.</summary>
    public static string Change(float change, string amount) =>
        amount is "0" or "0%" ? "" : change > 0 ? $" <color={Ink.Good}>+{amount}</color>" : $" <color={Ink.Bad}>–{amount}</color>";

    public void Show(StatType stat, float now, float then)
    {
        Label.Content = OptHelper.GetNameStat(stat);
        // As exactly as the line has room for.
        (now, then) = (MathF.Round(now, 2), MathF.Round(then, 2));
        Value.Content = OptHelper.GetValueStat(stat, now) + Change(then - now, OptHelper.GetValueStat(stat, MathF.Abs(then - now)));
    }
}
