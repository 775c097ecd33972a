namespace Eightfold;

/// <summary>Of quests that come in turn, the present one and the way to where it is done; the last one once none is left.</summary>
public sealed class QuestBlock : EventBlock
{
    private LiveEvent _live = null!;

    /// <summary>Said in its place then.</summary>
    [TextKey] public string? AllDone { get; set; }

    /// <summary>How many are done.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    [FromTemplate] private Text Done { get; set; } = null!;
    [FromTemplate] private QuestRow Row { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var progress = ((IEventQuests)standing).QuestProgress;
        var quests = live.Claims[0].Steps(now).Cast<EventQuestData>().ToList();
        var present = quests.Find(quest => progress.Progress(quest.Id).State == QuestState.Doing) ?? (AllDone is null ? quests.LastOrDefault() : null);
        Row.Object.ActiveSelf = present is not null;
        if (present is not null) Row.Show(present, progress.Progress(present.Id));
        Done.Content = present is null && AllDone is { } words ? words.Localize() : "";
        Count.Content = UtilityGame.Format("event_quests_done".Localize(),
            quests.Count(quest => progress.Progress(quest.Id).State != QuestState.Doing), quests.Count);
    }

    protected override void OnCreated() => Row.Claimed = quest => GameEventHandler.Claim(_live, _live.Claims[0], quest);
}
