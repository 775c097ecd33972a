/*
 * Lists the steps of an event's first claim, each as a row with its progress and state. Show
 * filters and sorts the steps, then fills quest rows directly and converts milestones into the
 * same row format through the private overload. It also stores the event, which the rows' claim
 * handler uses later.
 */
namespace Eightfold;

/// <summary>List of an event's quests or milestones. Those that can be claimed come first.</summary>
public sealed class StepBlock : EventBlock
{
    private CellList<QuestRow> _rows = null!;
    private LiveEvent _live = null!;

    /// <summary>Key of the text before a milestone's required number. Quests have their own descriptions.</summary>
    [TextKey] public string? Asked { get; set; }

    /// <summary>Screen where the player makes progress towards the milestones.</summary>
    public MainMenuPanelType Place { get; set; }

    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    internal override ModuleShowRewards? GiftOf(int step) => GiftIn(_rows, step);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var claim = live.Claims[0];
        var isFirst = true;
        // Quests without a progress entry are left out. The sort ranks ready steps 0, unfinished 1
        // and claimed 2; OrderBy is stable, so equal ranks keep the claim's order.
        _rows.Show([.. claim.Steps(now)
            .Where(step => standing is not IEventQuests quests || quests.QuestProgress.ContainsKey(step.Id))
            .OrderBy(step => claim.StateOf(standing, step, now) switch { StepState.Ready => 0, StepState.Claimed => 2, _ => 1 })], (row, step) =>
        {
            if (step is EventQuestData quest) row.Show(quest, ((IEventQuests)standing).QuestProgress.Progress(quest.Id));
            else Show(row, (RewardStep)step, claim.StateOf(standing, step, now), ((IEventProgress)standing).Reached(now));
            row.IsFirst = isFirst;
            isFirst = false;
        });
    }

    /// <summary>
    /// Reads _live when a reward is claimed, so rows created earlier still claim from the event
    /// shown last.
    /// </summary>
    protected override void OnCreated() => _rows = new CellList<QuestRow>(RowTemplate, View.Content, row =>
        row.Claimed = step => GameEventHandler.Claim(_live, _live.Claims[0], step));

    /// <summary>
    /// Needs Asked to be set and at least one reward, whose icon represents the milestone. With 320
    /// counted of 500 and a state neither ready nor claimed, the row gets progress 320, Doing.
    /// </summary>
    private void Show(QuestRow row, RewardStep step, StepState state, long counted) => row.Show(
        step, new QuestProgress
        {
            Progress = counted, State = state switch { StepState.Ready => QuestState.Done, StepState.Claimed => QuestState.Claimed, _ => QuestState.Doing }
        },
        step.Required, $"{Asked!.Localize()} {step.Required.Format()}", IconHelper.GetSpriteResource(step.Rewards[0]), Place);
}
