using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The tavern's board. It has room for some of the quests; they can be exchanged for others, once a day for nothing.</summary>
public sealed class PlayerEventTavern : EventWithNews, IEventQuests, IEventDaily
{
    private const int Room = 6;

    private bool _isNewDay;

    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    /// <summary>The next exchange costs nothing.</summary>
    [JsonProperty("2")]
    public bool IsCanRefreshFree { get; set; }

    /// <summary>Those that were claimed before the last exchange: nobody does one twice.</summary>
    [JsonProperty("3")]
    public List<int> Past { get; set; } = [];

    public bool IsAnyLeft => QuestProgress.Values.Any(static quest => quest.State != QuestState.Claimed);

    /// <summary>An exchange would cost him something that he has done.</summary>
    public bool IsAnyBegun => QuestProgress.Values.Any(static quest => quest.State == QuestState.Done || quest is { State: QuestState.Doing, Progress: > 0 });

    /// <summary>Whoever has done all that hung there finds others the next day, as long as there are any.</summary>
    public void Take(IReadOnlyList<EventQuestData> quests)
    {
        if (QuestProgress.Count == 0 || _isNewDay && !IsAnyLeft && HasOthers(quests)) Exchange(quests);
        _isNewDay = false;
    }

    /// <summary>Some that he hasn't done don't hang there.</summary>
    public bool HasOthers(IReadOnlyList<EventQuestData> quests) => quests.Any(quest => !Past.Contains(quest.Id) && !QuestProgress.ContainsKey(quest.Id));

    /// <summary>Other quests for those that nobody has taken. The server settles it, and then the client.</summary>
    public Deal Exchange(EventMoment now)
    {
        var quests = ((QuestClaim)LiveEvents.Tavern.Claims[0]).Quests(now);
        return !IsAnyLeft || !HasOthers(quests) ? LogicCode.INVALID_INPUT_DATA : new Deal(IsCanRefreshFree ? [] : [now.Get(Loaders.EventTavern)!.Cost], () =>
        {
            Exchange(quests);
            IsCanRefreshFree = false;
        });
    }

    /// <summary>Other quests come first, and those that hung there only where there are too few: they stay as they are.</summary>
    public void Exchange(IReadOnlyList<EventQuestData> quests)
    {
        Past.AddRange(QuestProgress.Ids(QuestState.Claimed));
        var next = quests.Where(quest => !Past.Contains(quest.Id)).OrderBy(quest => QuestProgress.ContainsKey(quest.Id)).Take(Room).ToList();
        QuestProgress = next.ToDictionary(quest => quest.Id, quest => QuestProgress.Progress(quest.Id));
    }

    public void BeginDay(int day, int passed) => IsCanRefreshFree = _isNewDay = true;
}
