namespace Eightfold;

/// <summary>The quests of an event.</summary>
public sealed class EventQuests : SheetAsset<EventQuests>
{
    public List<EventQuestData> AllQuests { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => AllQuests = Sheet.Group(rows, "id").ConvertAll(quest => new EventQuestData(quest));
}

public sealed class EventQuestData(List<SheetRow> rows) : BaseQuestData(rows)
{
    /// <summary>Difficulty shown to the player; 0 for none.</summary>
    public int DifficultyStars { get; } = rows[0].Int("star");

    /// <summary>Additional rewards for players who have bought the event's card.</summary>
    public List<Resource> PremiumRewards { get; } = [.. rows.SelectMany(row => row.Rewards("premium_"))];
}
