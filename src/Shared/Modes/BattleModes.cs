namespace Eightfold;

/// <summary>
/// All battle modes that the server supervises. A new mode needs an entry here, its tables, and a subclass of
/// <see cref="BattleMode"/> with its rules.
/// </summary>
public static class BattleModes
{
    public static readonly TowerBattles Tower = new()
    {
        Start = OpCode.TOWER_PLAY, Win = OpCode.TOWER_WIN, Lose = OpCode.TOWER_LOSE, AdBonuses = [TowerBattles.DoubleReward],
        RequiredFeature = FeatureType.TOWER,
    };

    public static readonly SurvivalBattles Survival = new()
    {
        Start = OpCode.SURVIVAL_PLAY, Save = OpCode.SURVIVAL_SAVE, Win = OpCode.SURVIVAL_COMPLETE, RequiredFeature = FeatureType.SURVIVAL
    };

    public static readonly Survival2Battles Survival2 = new()
    {
        Start = OpCode.SURVIVAL_RANDOM_PLAY, Continue = OpCode.SURVIVAL_RANDOM_CONTINUE, Win = OpCode.SURVIVAL_RANDOM_WIN, Lose = OpCode.SURVIVAL_RANDOM_LOSE,
        RequiredFeature = FeatureType.SURVIVAL2,
    };

    public static readonly DungeonBattles Dungeons = new()
    {
        Start = OpCode.DAILY_DUNGEON_PLAY, Win = OpCode.DAILY_DUNGEON_COMPLETE, RequiredFeature = FeatureType.DAILY_DUNGEON
    };

    public static readonly BossTrialBattles BossTrial = new() { Start = OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, Win = OpCode.EVENT_TRIAL_BOSS_BATTLE };

    public static readonly ExpeditionBattles Expedition = new()
    {
        Start = OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, Win = OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE, Lose = OpCode.EVENT_EXPEDITION_CHALLENGE_LOSE,
    };

    public static readonly BattleMode[] All = [Land.Campaign, BossTrial, Dungeons, Expedition, .. Land.All, Tower, Survival, Survival2];

    public static BattleMode? Of(TypeMode type) => Array.Find(All, mode => mode.Type == type);
}
