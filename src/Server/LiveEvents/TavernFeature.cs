namespace Eightfold.Server;

/// <summary>Counts for the tavern's board of quests while it is open.</summary>
public sealed class TavernFeature : Feature
{
    public TavernFeature() => Sends(GameEventType.EVENT_TAVERN, Board);

    protected internal override void Count(Account account, QuestType done, long amount, int target)
    {
        if (Board(account)?.QuestProgress.Count(Quests(), done, amount, target) is { } state)
            Server.Notify(account, state == QuestState.Done ? NotificationType.EVENT_TAVERN_QUEST_DONE : NotificationType.EVENT_TAVERN_QUEST_UPDATE);
    }

    private List<EventQuestData> Quests() => Server.Rules<EventData<EventQuests>>(Loaders.EventTavern.Path)
        .GetEventCollection(Server.Events.RunOf(GameEventType.EVENT_TAVERN)!.DataId)!.Content.AllQuests;

    /// <summary>Null while it is closed. Every quest has its entry: the client counts them.</summary>
    private PlayerEventTavern? Board(Account account)
    {
        var board = Server.Events.StandingOf<PlayerEventTavern>(account, GameEventType.EVENT_TAVERN);
        if (board is { QuestProgress.Count: 0 }) board.QuestProgress = Quests().ToDictionary(quest => quest.Id, _ => new QuestProgress());
        return board;
    }
}
