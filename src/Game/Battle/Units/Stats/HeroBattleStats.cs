/*
 * Seeds a hero's battle stats from the totals calculated outside battle, bonuses included.
 */
namespace Eightfold;

/// <summary>Stats of a hero in battle.</summary>
public sealed class HeroBattleStats(PlayerController unit) : UnitStats(unit)
{
    public void InitStats(PlayerHero hero)
    {
        var limits = HeroStatLimits.Of(hero.HeroId);
        foreach (var (stat, value) in HeroStatCalculator.GetStats(hero))
        {
            StatCollection.InitStat(stat, value);
            // The value is already capped; the limit acts when later modifiers recalculate it.
            Get(stat).Limit = limits.GetLimit(stat);
        }
        // Replaces the value the loop set for this stat.
        StatCollection.InitStat(StatType.MaxHealth, Health.Max);
        SubscribeToHealth();
    }
}
