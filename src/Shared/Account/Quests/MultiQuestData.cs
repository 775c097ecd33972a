/*
 * Turns a quest sheet and its companion landmark sheet into two lists, which the getters scan by
 * id, returning null for an unknown one.
 */
namespace Eightfold;

/// <summary>The daily quests, and the milestones for their quest points.</summary>
public sealed class MultiQuestData : IAsset<MultiQuestData>
{
    public List<DailyQuestData> Quests { get; private init; } = [];

    public List<QuestLandmarkData> Landmarks { get; private init; } = [];

    /// <summary>
    /// Scans the list at each call and throws if it is empty.
    /// </summary>
    public int MaxLandmarkPoints => Landmarks.Max(landmark => landmark.RequiredPoints);

    public static MultiQuestData? Load(AssetStore assets, string name)
    {
        // The second sheet's name derives from the first: "quests" would need "quests_landmarks"
        // too, or nothing is loaded.
        if (Sheet.Read(assets, name) is not { } quests || Sheet.Read(assets, name + "_landmarks") is not { } landmarks) return null;
        return new MultiQuestData
        {
            Quests = Sheet.Group(quests, "id").ConvertAll(rows => new DailyQuestData(rows)),
            Landmarks = Sheet.Group(landmarks, "id").ConvertAll(rows => new QuestLandmarkData(rows)),
        };
    }

    public DailyQuestData? GetQuestData(int id) => Quests.Find(quest => quest.Id == id);

    public QuestLandmarkData? GetQuestLandmarkData(int id) => Landmarks.Find(landmark => landmark.Id == id);
}
