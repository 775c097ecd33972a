/*
 * Copies a hero's out-of-battle stats, bonuses included, into the battle collection with per-hero
 * limits.
 */
namespace Eightfold;

/// <summary>Stats of a hero in battle.</summary>
public sealed class StatPlayerController(PlayerController player) : StatController(player)
{
    public void InitStats(PlayerHero playerHero)
    {
        var limits = HeroStatLimits.Of(playerHero.HeroId);
        foreach (var (stat, value) in UnitStatsDisplay.GetHeroStat(playerHero))
        {
            StatCollection.InitStat(stat, value);
            Get(stat).Limit = limits.GetLimit(stat);
        }
        // Must follow the loop, since reading Health earlier would create it with its default
        // value.
        StatCollection.InitStat(StatType.MaxHealth, Health.Max);
        RegisterTrigger();
    }
}
