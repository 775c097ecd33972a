using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Tells how players stand in the events that run, and counts for the tavern's board of quests: the only one of them
/// that keeps a record. Each run begins with a new board.
/// </summary>
public sealed class TavernFeature : Feature
{
    public TavernFeature() => On(OpCode.EVENT_DATA_GET, request =>
    {
        var sent = new PlayerDataMask();
        var run = PlayerDataMask.Read(request.Body).Has((int)GameEventType.EVENT_TAVERN) ? Run : null;
        if (run is not null) sent = sent.With((int)GameEventType.EVENT_TAVERN);
        sent.Serialize(request.Answer);
        if (run is null) return LogicCode.SUCCESS;
        request.Answer.PutBool(true);
        request.Answer.PutJson(BoardOf(request.Account, run));
        return LogicCode.SUCCESS;
    });

    /// <summary>Null while the tavern is closed.</summary>
    private EventTime? Run => EventCalendar.Of(Server).GetEventTime(GameEventType.EVENT_TAVERN) is { } run && Server.Now < run.EndTime ? run : null;

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        if (Run is { } run && BoardOf(account, run).QuestProgress.Count(QuestsOf(run), done, amount, target) is { } state)
            Server.Notify(account, state == QuestState.Done ? NotificationType.EVENT_TAVERN_QUEST_DONE : NotificationType.EVENT_TAVERN_QUEST_UPDATE);
    }

    private List<EventQuestData> QuestsOf(EventTime run) =>
        Server.Rules<EventData<EventQuests>>(Loaders.EventTavern.Path).GetEventCollection(run.DataId)!.Content.AllQuests;

    private PlayerEventTavern BoardOf(Account account, EventTime run)
    {
        var visit = account.Get<TavernVisit>();
        if (visit.Season != run.Season)
            (visit.Season, visit.Board) = (run.Season, new PlayerEventTavern { QuestProgress = QuestsOf(run).ToDictionary(quest => quest.Id, _ => new QuestProgress()) });
        return visit.Board;
    }

    private sealed class TavernVisit
    {
        [JsonProperty("0")]
        public int Season { get; set; }

        [JsonProperty("1")]
        public PlayerEventTavern Board { get; set; } = new();
    }
}
