namespace Eightfold;

/// <summary>Current quest of an event whose quests follow one another, with a button that opens the screen for it.</summary>
public sealed class QuestBlock : EventBlock
{
    private LiveEvent _live = null!;

    /// <summary>Text that replaces the quest when all are completed; null to keep showing the last one.</summary>
    [TextKey] public string? AllDone { get; set; }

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
