/*
 * Shows an event's completion reward together with a row of quest marks and a completed count.
 * OnCreated subscribes to progress and shop signals, and OnShow schedules closing at the event's
 * end; both paths lead to Refresh, which redraws everything from the current progress.
 */
namespace Eightfold;

/// <summary>Popup with the one-time reward for completing an event.</summary>
public sealed class ModuleUIEventGift : AnimatedPanel
{
    private CellList<Image> _questMarks = null!;

    public GameEventType Event { get; set; }

    /// <summary>Whether the popup closes once the player has claimed or bought the reward.</summary>
    public bool ClosesAfterClaim { get; set; }

    [FromTemplate] private CompletionRewardBlock RewardBlock { get; set; } = null!;

    /// <summary>Mark for each quest that must be completed for the reward.</summary>
    [FromTemplate] private Template QuestMarkTemplate { get; set; } = null!;
    [FromTemplate] private Transform QuestMarks { get; set; } = null!;

    [FromTemplate] private Text CompletedCount { get; set; } = null!;

    private LiveEvent LiveEvent => LiveEvents.All[Event];

    protected override void OnCreated()
    {
        _questMarks = new CellList<Image>(QuestMarkTemplate, QuestMarks);
        SignalBase.Listen(this, Refresh, LiveEventSignals.ProgressReceived, ShopSignals.Changed);
        // Read only once, at creation: ClosesAfterClaim and Event must be set by then for the
        // popup to close after a claim or purchase.
        if (!ClosesAfterClaim) return;
        LiveEvent.Claimed.Listen(this, CloseThis);
        ShopSignals.Bought.Listen(this, CloseThis);
    }

    protected override void OnShow()
    {
        if (LiveEvent.ActiveContext is { } context) CloseAt(context.Run.EndTime);
        Refresh();
    }

    private void Refresh()
    {
        // Draws nothing until the event is running and its progress is loaded; ProgressReceived
        // then calls this again.
        if (!IsOpened || LiveEvent is not { ActiveContext: { } context, Progress: { } progress }) return;
        RewardBlock.Show(LiveEvent, progress, context);
        // Any state but Doing counts as completed. Descending order puts true first, so done,
        // doing, done becomes two gold marks, one muted mark and "2/3". Progress without quests
        // gives an empty list, which clears marks and text.
        var questCompletions = progress is IEventQuestProgress { QuestProgress.Values: { } questProgress }
            ? questProgress.Select(quest => quest.State != QuestState.Doing).OrderDescending().ToList()
            : [];
        var completedCount = questCompletions.Count(isDone => isDone);
        _questMarks.Show(questCompletions, (mark, isDone) => mark.Color = isDone ? TextColors.Gold : TextColors.Muted);
        CompletedCount.Content = questCompletions.Count == 0 ? "" : $"{completedCount}/{questCompletions.Count}";
        CompletedCount.Color = completedCount == questCompletions.Count ? TextColors.Good : TextColors.Bad;
    }
}
