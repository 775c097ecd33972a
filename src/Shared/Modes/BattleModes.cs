namespace Eightfold;

/// <summary>
/// All battle modes that the server supervises. A new mode needs an entry here, its tables, and a subclass of
/// <see cref="BattleMode"/> with its rules.
/// </summary>
public static class BattleModes
{
    public static readonly TowerBattles Tower = new()
    {
        StartRequest = OpCode.TOWER_PLAY, WinRequest = OpCode.TOWER_WIN, LoseRequest = OpCode.TOWER_LOSE, AdBonuses = [TowerBattles.DoubleReward],
        RequiredFeature = FeatureType.TOWER,
    };

    public static readonly SurvivalBattles Survival = new()
    {
        StartRequest = OpCode.SURVIVAL_PLAY, SaveRequest = OpCode.SURVIVAL_SAVE, WinRequest = OpCode.SURVIVAL_COMPLETE, RequiredFeature = FeatureType.SURVIVAL
    };

    /// <summary>The survival event: waves with a different hero each season, and a choice of random buff cards.</summary>
    public static readonly Survival2Battles SurvivalEvent = new()
    {
        StartRequest = OpCode.SURVIVAL_RANDOM_PLAY, ContinueRequest = OpCode.SURVIVAL_RANDOM_CONTINUE, WinRequest = OpCode.SURVIVAL_RANDOM_WIN,
        LoseRequest = OpCode.SURVIVAL_RANDOM_LOSE,
        RequiredFeature = FeatureType.SURVIVAL2,
    };

    public static readonly DungeonBattles Dungeons = new()
    {
        StartRequest = OpCode.DAILY_DUNGEON_PLAY, WinRequest = OpCode.DAILY_DUNGEON_COMPLETE, RequiredFeature = FeatureType.DAILY_DUNGEON
    };

    public static readonly BossTrialBattles BossTrial = new() { StartRequest = OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY,
        WinRequest = OpCode.EVENT_TRIAL_BOSS_BATTLE };

    public static readonly ExpeditionBattles Expedition = new()
    {
        StartRequest = OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, WinRequest = OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE,
        LoseRequest = OpCode.EVENT_EXPEDITION_CHALLENGE_LOSE,
    };

    public static readonly BattleMode[] All = [Land.Campaign, BossTrial, Dungeons, Expedition, .. Land.All, Tower, Survival, SurvivalEvent];

    public static BattleMode? Find(TypeMode type) => Array.Find(All, mode => mode.Type == type);
}
