/*
 * Fills a scrolling list with one row per step of the event's first claim, the only claim used
 * here. Show filters and sorts the steps, then hands quests to their rows directly and turns other
 * steps into quest-like progress, so that one row type serves both. It also stores the event,
 * which a row's claim press reads later.
 */
namespace Eightfold;

/// <summary>List of an event's quests or milestones. Those that can be claimed come first.</summary>
public sealed class QuestListBlock : EventBlock
{
    private CellList<QuestRow> _rows = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>Key of the text before a milestone's required number. Quests have their own descriptions.</summary>
    [TextKey] public string? RequirementKey { get; set; }

    /// <summary>Screen where the player makes progress towards the milestones.</summary>
    public PanelType TargetPanel { get; set; }

    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    internal override ModuleShowRewards? RewardsOf(int stepId) => FindRewards(_rows, stepId);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var claim = liveEvent.Claims[0];
        var isFirstRow = true;
        // Steps without an entry in the quest progress are left out. The sort is stable, so steps
        // of equal rank keep the claim's order: Claimed, Ready, NotReached becomes Ready,
        // NotReached, Claimed.
        _rows.Show([.. claim.Steps(context)
            .Where(step => progress is not IEventQuestProgress quests || quests.QuestProgress.ContainsKey(step.Id))
            .OrderBy(step => claim.StateOf(progress, step, context) switch { StepState.Ready => 0, StepState.Claimed => 2, _ => 1 })], (row, step) =>
        {
            // A step that isn't a quest must be a RewardStep, and its progress an IEventProgress,
            // or the casts throw.
            if (step is EventQuestData quest) row.Show(quest, ((IEventQuestProgress)progress).QuestProgress.GetProgress(quest.Id));
            else Show(row, (RewardStep)step, claim.StateOf(progress, step, context), ((IEventProgress)progress).GetProgress(context));
            row.IsDefault = isFirstRow;
            isFirstRow = false;
        });
    }

    protected override void OnCreated() => _rows = new CellList<QuestRow>(RowTemplate, View.Content, row =>
        row.ClaimPressed = step => LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims[0], step));

    /// <summary>
    /// Needs RequirementKey to be set and the step to have at least one reward, whose icon the row
    /// gets.
    /// </summary>
    private void Show(QuestRow row, RewardStep step, StepState state, long points) => row.Show(
        step, new QuestProgress
        {
            Progress = points, State = state switch { StepState.Ready => QuestState.Done, StepState.Claimed => QuestState.Claimed, _ => QuestState.Doing }
        },
        step.RequiredAmount, $"{RequirementKey!.Localize()} {step.RequiredAmount.Format()}", IconHelper.GetIcon(step.Rewards[0]), TargetPanel);
}
