namespace Eightfold;

/// <summary>Battle modes.</summary>
public enum TypeMode
{
    TestMode,
    PVEMode,
    PVPMode,
    TutorialMode,
    DailyDungeon,
    SurvivalMode,
    TowerMode,
    Survival2Mode,
    EventFrozenLand,
    GuildMode,
    HeroBoostRareduLand,
    HeroBoostVidevuLand,
    HeroBoostRuziroLand,
    HeroBoostZezozirLand,
    HeroBoostRudevavLand,
    EventBossTrialMode,
    HeroBoostDeraZududedLand,
    EventExpedition,
    EventRareduLand,
    MapTest = 100,
    TryCostumeMode,
}
