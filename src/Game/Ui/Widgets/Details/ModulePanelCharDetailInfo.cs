namespace Eightfold;

/// <summary>Popup with all stats of a hero, without effects that apply only in battle.</summary>
public sealed class ModulePanelCharDetailInfo : AnimatedPanel
{
    private CellList<StatNameAndValue> _rows = null!;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Transform StatsView { get; set; } = null!;
    [FromTemplate] private Template RowSample { get; set; } = null!;

    /// <param name="previewHero">Shown instead of the hero of the player's account.</param>
    public void Show(int heroId, PlayerHero? previewHero = null)
    {
        Title.Content = HeroProfile.Of(heroId).GetLocalizedName();
        var stats = previewHero is null ? HeroStatCalculator.GetStats(heroId) : HeroStatCalculator.GetStats(previewHero);
        var limits = HeroStatLimits.Of(heroId);
        _rows.Show([.. Enum.GetValues<StatType>().Where(stat => StatFormatter.GetStatName(stat).Length > 0)], (row, stat) =>
        {
            var value = stats.GetValueOrDefault(stat);
            var text = StatFormatter.FormatStat(stat, value);
            row.Show(StatFormatter.GetStatName(stat), value < limits.GetLimit(stat) ? text : UtilityGame.Format("stat_at_limit".Localize(), text));
        });
    }

    protected override void OnCreated() => _rows = new CellList<StatNameAndValue>(RowSample, StatsView);
}

/// <summary>Row with the name and value of a stat.</summary>
public sealed class StatNameAndValue : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    public void Show(string name, string value) => (Label.Content, Value.Content) = (name, value);
}
