namespace Eightfold;

/// <summary>Compares the combat power of the team with the power that is recommended for a stage.</summary>
public sealed class StagePower : SceneComponent
{
    /// <summary>Position of the recommended power on the bar, as a fraction of its width.</summary>
    private const float RecommendedPosition = 0.84f;

    /// <summary>Fraction of the recommended power that is still considered sufficient.</summary>
    private const float SufficientFraction = 0.85f;

    /// <summary>Recommended combat power.</summary>
    [FromTemplate] private Text Needed { get; set; } = null!;

    /// <summary>Combat power of the team.</summary>
    [FromTemplate] private Text Own { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private Image Filling { get; set; } = null!;

    /// <summary>Returns the combat power of the strongest hero. The others don't count, because the heroes fight one at a time.</summary>
    public static int Of(List<PlayerHero> team) => team.Select(hero => (int)Math.Round(UnitStatsDisplay.GetCombatPower(hero))).DefaultIfEmpty(0).Max();

    public static bool IsSufficient(int recommended, int own) => own >= SufficientFraction * recommended;

    /// <summary>The comparison as text, for screens without the bar.</summary>
    public static string Describe(int recommended, int own) =>
        $"{UtilityGame.Format("power_needed".Localize(), recommended.Format())}\n<color={ColorOf(recommended, own)}>{UtilityGame.Format("power_own".Localize(), own.Format())}</color>";

    public void Show(int recommended, int own)
    {
        Needed.Content = UtilityGame.Format("power_needed".Localize(), recommended.Format());
        Own.Content = own.Format();
        Own.Color = Filling.Color = ColorOf(recommended, own);
        Bar.Fill = Math.Min(1, RecommendedPosition * own / Math.Max(1, recommended));
    }

    private static Color ColorOf(int recommended, int own) =>
        own >= recommended ? TextColors.Good : IsSufficient(recommended, own) ? TextColors.Gold : TextColors.Bad;
}
