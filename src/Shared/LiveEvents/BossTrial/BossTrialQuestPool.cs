namespace Eightfold;

/// <summary>Pool of quests for the boss trial.</summary>
public sealed class BossTrialQuestPool : SheetAsset<BossTrialQuestPool>
{
    public List<BossTrialQuest> Quests { get; } = [];

    public BossTrialQuest? Find(int dataId, DifficultyLevel difficulty, int questId) =>
        Quests.Find(quest => quest.DataId == dataId && quest.Difficulty == difficulty && quest.QuestId == questId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Quests.Add(new BossTrialQuest(
                row.Int("data_id"), row.Enum<DifficultyLevel>("difficulty"), row.Int("quest_id"),
                row.Enum<StageQuestType>("quest_type"), row.Int("quest_value")));
    }
}

/// <param name="DataId">Data id of the event run that the quest belongs to.</param>
/// <param name="QuestValue">Required amount, or id of the required hero or item, depending on the type.</param>
public sealed record BossTrialQuest(int DataId, DifficultyLevel Difficulty, int QuestId, StageQuestType StageQuestType, int QuestValue);
