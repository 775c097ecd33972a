namespace Eightfold;

/// <summary>All stats of a hero as they stand before a battle.</summary>
public sealed class ModulePanelCharDetailInfo : AnimatorUGUIPanel
{
    private CellList<NameAndValueOfStat> _rows = null!;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Transform StatsView { get; set; } = null!;
    [FromTemplate] private Template RowSample { get; set; } = null!;

    /// <param name="previewHero">Shown in place of the account's own.</param>
    public void Show(int heroId, PlayerHero? previewHero = null)
    {
        Title.Content = HeroBannerInfo.Of(heroId).GetHeroNameLocalized();
        var stats = previewHero is null ? UnitStatsDisplay.GetHeroStat(heroId) : UnitStatsDisplay.GetHeroStat(previewHero);
        var limits = HeroConfig.Of(heroId);
        _rows.Show([.. Enum.GetValues<StatType>().Where(stat => OptHelper.GetNameStat(stat).Length > 0)], (row, stat) =>
        {
            var value = stats.GetValueOrDefault(stat);
            var text = OptHelper.GetValueStat(stat, value);
            row.Show(OptHelper.GetNameStat(stat), value < limits.LimitOf(stat) ? text : UtilityGame.Format("stat_at_limit".Localize(), text));
        });
    }

    protected override void OnCreated() => _rows = new CellList<NameAndValueOfStat>(RowSample, StatsView);
}

/// <summary>A line of it.</summary>
public sealed class NameAndValueOfStat : SceneComponent
{
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    public void Show(string name, string value) => (Label.Content, Value.Content) = (name, value);
}
