/*
 * Fills one row from the hero's profile and level table: picture, name, then a text with the level
 * change followed by the stats that have grown.
 */
namespace Eightfold;

/// <summary>Hero in the level-up popup, with the level and stats before and after.</summary>
public sealed class HeroLevelUpRow : SceneComponent
{
    private const int StatsPerLine = 2;

    private static readonly StatType[] ShownStats =
    [
        StatType.PhysicalDamage, StatType.MagicalDamage, StatType.Health, StatType.PhysicalDefense, StatType.MagicResistance
    ];

    [FromTemplate] private Image Picture { get; set; } = null!;
    /// <summary>Name of the hero.</summary>
    [FromTemplate] private Text Subject { get; set; } = null!;
    [FromTemplate] private Text Detail { get; set; } = null!;

    public void Show(int heroId, int oldLevel, int newLevel)
    {
        var hero = HeroProfile.Of(heroId);
        (Picture.Sprite, Subject.Content) = (hero.SquareIcon?.Enlarged(2), hero.GetLocalizedName());
        var levels = HeroLevelConfig.Of(heroId);
        var (oldStats, newStats) = (levels.GetLevelStats(oldLevel), levels.GetLevelStats(newLevel));
        // Stats that stay equal or fall are left out. The rest are joined in pairs, so three grown
        // stats give one line of two and one of one.
        var stats = ShownStats.Where(stat => newStats.GetStat(stat) > oldStats.GetStat(stat))
            .Select(stat => (Name: StatFormatter.GetStatName(stat), Change: StatFormatter.FormatChange(stat, oldStats.GetStat(stat), newStats.GetStat(stat))))
            .Select(line => $"{line.Name} {line.Change.Old} → <color={TextColors.Good}>{line.Change.New}</color>")
            .Chunk(StatsPerLine).Select(line => string.Join("     ", line));
        // The level always has its own first line; if no stat has grown, it is the only one.
        Detail.Content = string.Join('\n', [NewsPopup.FormatChange(TextKeys.LEVEL, oldLevel, newLevel), .. stats]);
    }
}
