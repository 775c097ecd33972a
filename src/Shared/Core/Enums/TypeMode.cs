/*
 * Values run from 0 to 18 in declaration order, then continue at 100, so a mode inserted among the
 * first group would shift the numbers of those after it.
 */
namespace Eightfold;

/// <summary>Battle modes.</summary>
public enum TypeMode
{
    TestMode,

    /// <summary>The campaign.</summary>
    PVEMode,

    /// <summary>The arena.</summary>
    PVPMode,
    TutorialMode,
    DailyDungeon,
    SurvivalMode,
    TowerMode,

    /// <summary>The survival event.</summary>
    Survival2Mode,
    EventFrozenLand,

    /// <summary>The guild war.</summary>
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
