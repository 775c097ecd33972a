/*
 * Fills one hero's cell in the level-up popup: ModuleUILevelUpHero calls Show on each cell it
 * keeps active, and the text becomes a level line followed by the stats that rose.
 */
namespace Eightfold;

/// <summary>Hero in the level-up popup, with the level and stats before and after.</summary>
public sealed class GrownHero : SceneComponent
{
    private const int StatsInLine = 2;

    private static readonly StatType[] Grown =
    [
        StatType.PhysicalDamage, StatType.MagicalDamage, StatType.Health, StatType.PhysicalDefense, StatType.MagicResistance
    ];

    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Detail { get; set; } = null!;

    public void Show(int heroId, int before, int now)
    {
        var hero = HeroBannerInfo.Of(heroId);
        (Picture.Sprite, Subject.Content) = (hero.IconSquare?.Enlarged(2), hero.GetHeroNameLocalized());
        var levels = DataLevelConfig.Of(heroId);
        var (old, young) = (levels.GetDataLevel(before), levels.GetDataLevel(now));
        // Only stats that are higher at the new level are listed, in the order of Grown and two to
        // a line. Three gains make a line of two and a line of one; with no gain the level line
        // stands alone.
        var stats = Grown.Where(stat => young.GetStat(stat) > old.GetStat(stat))
            .Select(stat => (Name: OptHelper.GetNameStat(stat), Change: OptHelper.GetChangeOfStat(stat, old.GetStat(stat), young.GetStat(stat))))
            .Select(line => $"{line.Name} {line.Change.Now} → <color={Ink.Good}>{line.Change.Then}</color>")
            .Chunk(StatsInLine).Select(line => string.Join("     ", line));
        Detail.Content = string.Join('\n', [NewsPopup.Change(Keys.LEVEL, before, now), .. stats]);
    }
}
