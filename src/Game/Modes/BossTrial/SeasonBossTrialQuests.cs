namespace Eightfold;

/// <summary>
/// Quests of the season's boss trial at a difficulty: two random quests and a required hero, all chosen by the server,
/// and winning the battle.
/// </summary>
public static class SeasonBossTrialQuests
{
    public static List<StageQuestData> Of(DifficultyLevel difficulty)
    {
        var (table, randomQuests) = (AssetPaths.BossTrialQuestPool.Get()!, EventTrialBossQuestValue.Instance);
        var boss = EventBossTrialData.BossNumberOf(DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.EVENT_BOSS_TRIAL)?.Season ?? 1);
        return
        [
            .. randomQuests.Quests.QuestIds.GetValueOrDefault(difficulty, [])
                .Select(id => table.Find(boss, difficulty, id))
                .OfType<BossTrialQuest>()
                .Select(quest => new StageQuestData(quest.StageQuestType, quest.QuestValue)),
            new(StageQuestType.UseHero, randomQuests.GetRequiredHeroId(difficulty)), new(StageQuestType.WinStage, 0),
        ];
    }
}
