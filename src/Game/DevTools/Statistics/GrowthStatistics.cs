/*
 * Writes one row for each level of each playable hero, with stat columns taken from the level
 * tables themselves.
 */
using System.Text;

namespace Eightfold;

/// <summary>Stats and combat power of each hero at each level, without gear, for balancing.</summary>
public static class GrowthStatistics
{
    public static void Export() => StatisticsFile.Save("statistic_growth.csv", CreateCsv(), "Saved the growth of heroes in\n{0}\nOpen now?");

    public static string CreateCsv()
    {
        var heroes = Enumerable.Range(0, PlayerHeroes.PlayableCount).Select(static hero => (Hero: hero, Levels: HeroLevelConfig.Of(hero).Levels)).ToList();
        // Collects the stats of all heroes and levels before the heading is written, so that each
        // row has the same columns in the same order, even where a level does not list a stat
        // itself.
        var stats = heroes.SelectMany(static hero => hero.Levels)
            .SelectMany(static level => level.Stats)
            .Select(static value => value.Stat).Distinct().Order().ToList();
        var text = new StringBuilder().AppendLine(
            StatisticsFile.JoinCells(["hero", "name", "level", "experience to the next", "combat power", .. stats.Cast<object>()]));
        // The index starts at 0 and levels at 1, so the entry at index 4 is written as level 5.
        // Combat power is calculated for a newly created hero set to that level.
        foreach (var (hero, levels) in heroes)
            foreach (var (i, level) in levels.Index())
                text.AppendLine(StatisticsFile.JoinCells([
                    hero, HeroProfile.Of(hero).GetLocalizedName(), i + 1, level.ExpToNextLevel,
                    HeroStatCalculator.GetCombatPower(new PlayerHero(hero) { Level = i + 1 }),
                    .. stats.Select(stat => (object)level.GetStat(stat)),
                ]));
        return text.ToString();
    }
}
