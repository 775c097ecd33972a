/*
 * Builds quests and landmarks from two sheets that share a base name; rows are grouped by id, and
 * each group becomes one object that the lookups search for.
 */
namespace Eightfold;

/// <summary>The quests of every day and their landmarks.</summary>
public sealed class MultiQuestData : IAsset<MultiQuestData>
{
    public List<DailyQuestData> QuestData { get; private init; } = [];

    public List<QuestLandmarkData> QuestLandmark { get; private init; } = [];

    /// <summary>
    /// The highest requirement among the landmarks; Max throws if there are none.
    /// </summary>
    public int PointMaxReward => QuestLandmark.Max(landmark => landmark.PointRequired);

    public static MultiQuestData? Load(AssetStore assets, string name)
    {
        // The name "daily" would give daily.csv and daily_landmarks.csv.
        var (quests, landmarks) = (name + ".csv", name + "_landmarks.csv");
        // If either sheet is missing, the result is null rather than a half-filled object.
        if (assets.Text(quests) is not { } questText || assets.Text(landmarks) is not { } landmarkText) return null;
        return new MultiQuestData
        {
            QuestData = Sheet.Group(Sheet.Read(questText, quests), "id").ConvertAll(rows => new DailyQuestData(rows)),
            QuestLandmark = Sheet.Group(Sheet.Read(landmarkText, landmarks), "id").ConvertAll(rows => new QuestLandmarkData(rows)),
        };
    }

    public DailyQuestData? GetQuestData(int id) => QuestData.Find(quest => quest.Id == id);

    public QuestLandmarkData? GetQuestLandmarkData(int id) => QuestLandmark.Find(landmark => landmark.Id == id);
}
