namespace Eightfold;

/// <summary>The stats of a hero, by his level.</summary>
public sealed class StatPlayerController(PlayerController player) : StatController(player)
{
    public void InitStats(PlayerHero playerHero)
    {
        foreach (var (stat, value) in DataLevelConfig.Of(playerHero.HeroId).GetDataLevel(playerHero.Level).ListStat) StatCollection.InitStat(stat, value);
        StatCollection.InitStat(StatType.MaxHealth, Health.Max);
        RegisterTrigger();
    }
}
