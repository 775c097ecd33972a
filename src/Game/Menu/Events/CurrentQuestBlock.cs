namespace Eightfold;

/// <summary>Current quest of an event whose quests follow one another, with a button that opens the screen for it.</summary>
public sealed class CurrentQuestBlock : EventBlock
{
    private LiveEvent _liveEvent = null!;

    /// <summary>Text that replaces the quest when all are completed; null to keep showing the last one.</summary>
    [TextKey] public string? AllDoneKey { get; set; }

    /// <summary>Number of completed quests, out of all.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    [FromTemplate] private Text AllDoneText { get; set; } = null!;
    [FromTemplate] private QuestRow Row { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var questProgress = ((IEventQuestProgress)progress).QuestProgress;
        var quests = liveEvent.Claims[0].Steps(context).Cast<EventQuestData>().ToList();
        var current = quests.Find(quest => questProgress.GetProgress(quest.Id).State == QuestState.Doing)
            ?? (AllDoneKey is null ? quests.LastOrDefault() : null);
        Row.Object.ActiveSelf = current is not null;
        if (current is not null) Row.Show(current, questProgress.GetProgress(current.Id));
        AllDoneText.Content = current is null && AllDoneKey is { } key ? key.Localize() : "";
        Count.Content = UtilityGame.Format("event_quests_done".Localize(),
            quests.Count(quest => questProgress.GetProgress(quest.Id).State != QuestState.Doing), quests.Count);
    }

    protected override void OnCreated() => Row.ClaimPressed = quest => LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims[0], quest);
}
