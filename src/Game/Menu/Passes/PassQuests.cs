namespace Eightfold;

/// <summary>Quests of a pass: daily, weekly, and those of the boss trial, each with the remaining time.</summary>
public sealed class PassQuests : SceneComponent
{
    private const int DaysInWeek = 7;

    private CellList<QuestRow> _rows = null!;
    private LiveEvent _live = null!;

    /// <summary>One tab for each list of quests.</summary>
    [FromTemplate] private Toggle[] Lists { get; set; } = [];

    [FromTemplate] private Text[] Times { get; set; } = [];
    [FromTemplate] private SceneObject[] Badges { get; set; } = [];
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    private int Chosen => Math.Max(0, Array.FindIndex(Lists, list => list.On));

    internal void Show(LiveEvent live, IPass pass, EventContext now)
    {
        _live = live;
        var lists = live.Claims.OfType<QuestClaim>().ToList();
        for (var i = 0; i < Lists.Length; i++)
        {
            Lists[i].Object.ActiveSelf = i < lists.Count && (i < 2 || LiveEvents.BossTrial.Now is not null);
            if (i < lists.Count) Badges[i].ActiveSelf = lists[i].ReadySteps(pass, now).Any();
        }
        // The boss trial ends before the pass. Its tab is then hidden.
        if (!Lists[Chosen].Object.ActiveSelf) Lists[0].On = true;
        var list = lists[Chosen];
        var progress = list.List(pass).QuestProgress;
        _rows.Show(progress.Sorted(list.Quests(now)), (row, quest) => row.Show(quest, progress.Progress(quest.Id)));
        ShowTimes();
    }

    protected override void OnCreated()
    {
        _rows = new CellList<QuestRow>(RowTemplate, View.Content, row =>
            row.Claimed = quest => GameEventHandler.Claim(_live, _live.Claims.OfType<QuestClaim>().ElementAt(Chosen), quest));
        foreach (var list in Lists) list.WhenTurnedOn(() =>
        {
            if (_live is { Now: { } now, Standing: IPass pass }) Show(_live, pass, now);
        });
    }

    protected override void OnActivated() => Every(1, ShowTimes);

    private void ShowTimes()
    {
        if (_live?.Now is not { } now) return;
        var toMidnight = TimeHelper.SecondsInDay - now.Now % TimeHelper.SecondsInDay;
        long[] ends =
        [
            toMidnight, Math.Min(now.Run.EndTime - now.Now, toMidnight + (DaysInWeek - 1 - now.Day % DaysInWeek) * TimeHelper.SecondsInDay),
            (LiveEvents.BossTrial.Now?.Run.EndTime ?? now.Now) - now.Now
        ];
        for (var i = 0; i < Times.Length; i++) Times[i].Content = TimeHelper.ToTimeSpanString(ends[i]);
    }
}
