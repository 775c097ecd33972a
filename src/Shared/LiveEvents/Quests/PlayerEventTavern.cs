using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Quest board of the tavern. It shows a limited number of quests. The player can refresh them, once a day for free.</summary>
public sealed class PlayerEventTavern : ServerCountedProgress, IEventQuestProgress, IDailyEventProgress
{
    private const int MaxQuests = 6;

    private bool _isNewDay;

    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>Whether the next refresh is free.</summary>
    [JsonProperty("2")]
    public bool IsRefreshFree { get; set; }

    /// <summary>Quests that were claimed before the last refresh. They aren't offered again.</summary>
    [JsonProperty("3")]
    public List<int> PastQuestIds { get; set; } = [];

    [JsonIgnore]
    public bool HasUnclaimedQuests => QuestProgress.Values.Any(static quest => quest.State != QuestState.Claimed);

    /// <summary>Whether a refresh could discard quest progress.</summary>
    [JsonIgnore]
    public bool HasStartedQuests =>
        QuestProgress.Values.Any(static quest => quest.State == QuestState.Done || quest is { State: QuestState.Doing, Progress: > 0 });

    /// <summary>Fills the board on first use. Also refreshes it on a new day if all quests are claimed and new ones are available.</summary>
    public void UpdateQuests(IReadOnlyList<EventQuestData> quests)
    {
        if (QuestProgress.Count == 0 || _isNewDay && !HasUnclaimedQuests && HasNewQuests(quests)) Refresh(quests);
        _isNewDay = false;
    }

    /// <summary>Whether there are quests that are neither on the board nor claimed before.</summary>
    public bool HasNewQuests(IReadOnlyList<EventQuestData> quests) =>
        quests.Any(quest => !PastQuestIds.Contains(quest.Id) && !QuestProgress.ContainsKey(quest.Id));

    /// <summary>
    /// Returns the price and effect of a refresh, or the reason for a refusal. The server applies the change first,
    /// then the client.
    /// </summary>
    public AccountChange BuyRefresh(EventContext context)
    {
        var quests = ((QuestClaim)LiveEvents.Tavern.Claims[0]).Quests(context);
        return !HasUnclaimedQuests || !HasNewQuests(quests) ? LogicCode.INVALID_INPUT_DATA
            : new AccountChange(IsRefreshFree ? [] : [context.Get(AssetPaths.TavernQuests)!.Cost], () =>
        {
            Refresh(quests);
            IsRefreshFree = false;
        });
    }

    /// <summary>
    /// Puts new quests on the board. If there are too few, some of the old ones stay with their progress: those that came
    /// last, so that no quest stays forever.
    /// </summary>
    public void Refresh(IReadOnlyList<EventQuestData> quests)
    {
        PastQuestIds.AddRange(QuestProgress.GetIds(QuestState.Claimed));
        var previousIds = QuestProgress.Keys.ToList();
        var next = quests.Where(quest => !PastQuestIds.Contains(quest.Id)).OrderBy(quest => previousIds.IndexOf(quest.Id)).Take(MaxQuests).ToList();
        QuestProgress = next.ToDictionary(quest => quest.Id, quest => QuestProgress.GetProgress(quest.Id));
    }

    public void BeginDay(int day, int daysPassed) => IsRefreshFree = _isNewDay = true;
}
