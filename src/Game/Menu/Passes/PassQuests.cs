/*
 * Shows the quests of one list at a time, chosen by tabs, with countdowns for the lists. Show
 * stores the event, updates tabs and badges, and fills the rows of the selected list. Turning on a
 * tab calls Show again with the event's current data, while a timer updates just the countdowns.
 * The tabs, badges, times and quest claims are matched by index, so their order must agree.
 */
namespace Eightfold;

/// <summary>Quests of a pass: daily, weekly, and those of the boss trial, each with the remaining time.</summary>
public sealed class PassQuests : SceneComponent
{
    private CellList<QuestRow> _rows = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>One tab for each list of quests.</summary>
    [FromTemplate] private Toggle[] ListTabs { get; set; } = [];

    /// <summary>Remaining time of each list.</summary>
    [FromTemplate] private Text[] Times { get; set; } = [];

    /// <summary>Shown on the tabs of lists with claimable rewards.</summary>
    [FromTemplate] private SceneObject[] Badges { get; set; } = [];

    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    /// <summary>
    /// FindIndex gives -1 if no tab is on; the first list then counts as selected.
    /// </summary>
    private int SelectedList => Math.Max(0, Array.FindIndex(ListTabs, list => list.On));

    internal void Show(LiveEvent liveEvent, IPass pass, EventContext context)
    {
        _liveEvent = liveEvent;
        var lists = liveEvent.Claims.OfType<QuestClaim>().ToList();
        for (var i = 0; i < ListTabs.Length; i++)
        {
            // The first two tabs need only their list. The third also needs a running boss trial.
            ListTabs[i].Object.ActiveSelf = i < lists.Count && (i < 2 || LiveEvents.BossTrial.ActiveContext is not null);
            if (i < lists.Count) Badges[i].ActiveSelf = lists[i].ReadySteps(pass, context).Any();
        }
        // The boss trial ends before the pass. Its tab is then hidden.
        if (!ListTabs[SelectedList].Object.ActiveSelf) ListTabs[0].On = true;
        // The selection is read only now, because the fallback above may have changed it.
        var list = lists[SelectedList];
        var progress = list.SelectQuests(pass).QuestProgress;
        _rows.Show(progress.Sorted(list.Quests(context)), (row, quest) => row.Show(quest, progress.GetProgress(quest.Id)));
        ShowTimes();
    }

    protected override void OnCreated()
    {
        // The claim is looked up at the press, by the same order of quest claims as in Show, so it
        // belongs to the list that is then selected.
        _rows = new CellList<QuestRow>(RowTemplate, View.Content, row =>
            row.ClaimPressed = quest => LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims.OfType<QuestClaim>().ElementAt(SelectedList), quest));
        foreach (var list in ListTabs) list.WhenTurnedOn(() =>
        {
            if (_liveEvent is { ActiveContext: { } context, Progress: IPass pass }) Show(_liveEvent, pass, context);
        });
    }

    protected override void OnActivated() => Every(1, ShowTimes);

    private void ShowTimes()
    {
        if (_liveEvent?.ActiveContext is not { } context) return;
        // At 82,800 seconds into the day, 3,600 are left.
        var secondsToMidnight = TimeHelper.SecondsInDay - context.Now % TimeHelper.SecondsInDay;
        // Full days after today: 6 if the remainder is 0, and 0 if it is 6, when the week ends at
        // midnight.
        var moreDaysInWeek = TimeHelper.DaysInWeek - 1 - context.Day % TimeHelper.DaysInWeek;
        // Same order as the tabs. The weekly time is cut off at the end of the pass, and the boss
        // trial gives 0 when it isn't running.
        long[] secondsLeft =
        [
            secondsToMidnight,
            Math.Min(context.Run.EndTime - context.Now, secondsToMidnight + moreDaysInWeek * TimeHelper.SecondsInDay),
            (LiveEvents.BossTrial.ActiveContext?.Run.EndTime ?? context.Now) - context.Now
        ];
        for (var i = 0; i < Times.Length; i++) Times[i].Content = TimeHelper.FormatTime(secondsLeft[i]);
    }
}
