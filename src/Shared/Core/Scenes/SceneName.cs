namespace Eightfold;

/// <summary>Scenes, named after their templates.</summary>
public enum SceneName
{
    loadingMenu,
    SelectCharacter,
    mainMenu,
    gameplayPVEMode,
    gameplayDailyDungeonMode,
    gameplaySurvivalMode,
    gameplayTrickGameMode,
    gameplayPVPMode,
    gameplayHeroTryingMode,
    loadingScene,

    /// <summary>The hub.</summary>
    SceneDemo,

    /// <summary>Screen previews, for developers.</summary>
    TestUI,
    CharacterScreen,

    /// <summary>Training ground, for developers.</summary>
    TrainingScene,

    /// <summary>Demonstration of the eighth hero, for developers.</summary>
    Hero8Scene,
    gameplayTutorial,
    MapTesting,
    gameplayTryCostume,
    gameplayTowerMode,
    gameplaySurvival2Mode,
    gameplayEventFrozenLand,
    gameplayGuildMode,
    gameplayEventRareduLand,
    gameplayHeroBoostZezozirLand,
    gameplayHeroBoostRuziroLand,
    gameplayHeroBoostRareduLand,
    gameplayHeroBoostVidevuLand,
    gameplayHeroBoostRudevavLand,
    gameplayHeroBoostDeraZududedLand,
    gameplayBossTrialMode,
    gameplayEventExpeditionMode,
}
