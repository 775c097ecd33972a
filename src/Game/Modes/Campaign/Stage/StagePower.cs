namespace Eightfold;

/// <summary>How strong a stage asks one to be, and how strong one is.</summary>
public sealed class StagePower : SceneComponent
{
    /// <summary>Where on the bar the needed power stands.</summary>
    private const float Mark = 0.84f;

    /// <summary>Who has this share of it can make up for the rest.</summary>
    private const float Near = 0.85f;

    [FromTemplate] private Text Needed { get; set; } = null!;
    [FromTemplate] private Text Own { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private Image Filling { get; set; } = null!;

    /// <summary>That of a team is that of its strongest: they fight one at a time.</summary>
    public static int Of(List<PlayerHero> team) => team.Select(hero => (int)Math.Round(UnitStatsDisplay.GetCombatPower(hero))).DefaultIfEmpty(0).Max();

    public static bool Suffices(int needed, int own) => own >= Near * needed;

    /// <summary>The same in words, where there is no room for a bar.</summary>
    public static string Tell(int needed, int own) =>
        $"{UtilityGame.Format("power_needed".Localize(), needed.Format())}\n<color={InkOf(needed, own)}>{UtilityGame.Format("power_own".Localize(), own.Format())}</color>";

    public void Show(int needed, int own)
    {
        Needed.Content = UtilityGame.Format("power_needed".Localize(), needed.Format());
        Own.Content = own.Format();
        Own.Color = Filling.Color = InkOf(needed, own);
        Bar.Fill = Math.Min(1, Mark * own / Math.Max(1, needed));
    }

    private static Color InkOf(int needed, int own) => own >= needed ? Ink.Good : Suffices(needed, own) ? Ink.Gold : Ink.Bad;
}
