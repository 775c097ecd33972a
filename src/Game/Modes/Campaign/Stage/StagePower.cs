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

    public void Show(int needed, int own)
    {
        Needed.Content = UtilityGame.Format("power_needed".Localize(), needed.InFull());
        Own.Content = own.InFull();
        Own.Color = Filling.Color = own >= needed ? Ink.Good : own >= Near * needed ? Ink.Gold : Ink.Bad;
        Bar.Fill = Math.Min(1, Mark * own / Math.Max(1, needed));
    }
}
