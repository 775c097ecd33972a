namespace Eightfold;

/// <summary>The daily quests, and the milestones for their quest points.</summary>
public sealed class MultiQuestData : IAsset<MultiQuestData>
{
    public List<DailyQuestData> QuestData { get; private init; } = [];

    public List<QuestLandmarkData> QuestLandmark { get; private init; } = [];

    public int PointMaxReward => QuestLandmark.Max(landmark => landmark.PointRequired);

    public static MultiQuestData? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } quests || Sheet.Read(assets, name + "_landmarks") is not { } landmarks) return null;
        return new MultiQuestData
        {
            QuestData = Sheet.Group(quests, "id").ConvertAll(rows => new DailyQuestData(rows)),
            QuestLandmark = Sheet.Group(landmarks, "id").ConvertAll(rows => new QuestLandmarkData(rows)),
        };
    }

    public DailyQuestData? GetQuestData(int id) => QuestData.Find(quest => quest.Id == id);

    public QuestLandmarkData? GetQuestLandmarkData(int id) => QuestLandmark.Find(landmark => landmark.Id == id);
}
