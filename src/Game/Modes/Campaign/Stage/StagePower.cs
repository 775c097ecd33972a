namespace Eightfold;

/// <summary>Compares the combat power of the team with the power that is recommended for a stage.</summary>
public sealed class StagePower : SceneComponent
{
    /// <summary>Position of the recommended power on the bar, as a fraction of its width.</summary>
    private const float RecommendedPosition = 0.84f;

    /// <summary>Fraction of the recommended power that is still considered sufficient.</summary>
    private const float SufficientFraction = 0.85f;

    /// <summary>Recommended combat power.</summary>
    [FromTemplate] private Text RecommendedText { get; set; } = null!;

    /// <summary>Combat power of the team.</summary>
    [FromTemplate] private Text TeamText { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private Image Filling { get; set; } = null!;

    /// <summary>Returns the combat power of the strongest hero. The others don't count, because the heroes fight one at a time.</summary>
    public static int GetTeamPower(List<PlayerHero> team) =>
        team.Select(hero => (int)Math.Round(HeroStatCalculator.GetCombatPower(hero))).DefaultIfEmpty(0).Max();

    public static bool IsSufficient(int recommendedPower, int teamPower) => teamPower >= SufficientFraction * recommendedPower;

    /// <summary>Describes the comparison as text, for screens without the bar.</summary>
    public static string Describe(int recommendedPower, int teamPower) =>
        UtilityGame.Format("power_needed".Localize(), recommendedPower.Format())
        + $"\n<color={ColorOf(recommendedPower, teamPower)}>{UtilityGame.Format("power_own".Localize(), teamPower.Format())}</color>";

    public void Show(int recommendedPower, int teamPower)
    {
        RecommendedText.Content = UtilityGame.Format("power_needed".Localize(), recommendedPower.Format());
        TeamText.Content = teamPower.Format();
        TeamText.Color = Filling.Color = ColorOf(recommendedPower, teamPower);
        Bar.Fill = Math.Min(1, RecommendedPosition * teamPower / Math.Max(1, recommendedPower));
    }

    private static Color ColorOf(int recommendedPower, int teamPower) =>
        teamPower >= recommendedPower ? TextColors.Good : IsSufficient(recommendedPower, teamPower) ? TextColors.Gold : TextColors.Bad;
}
