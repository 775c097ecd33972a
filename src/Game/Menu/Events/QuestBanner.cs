using System.Numerics;

namespace Eightfold;

/// <summary>Banner with a quest. Its coloured fill rises with the progress.</summary>
public sealed class QuestBanner : SceneComponent, IRewardCell
{
    private const float ClaimedAlpha = 0.55f;

    private EventStepStatus _status;
    private StepState? _premiumState;

    public Action<EventStepStatus>? Claimed { get; set; }

    [FromTemplate] private UiGroup Group { get; set; } = null!;
    [FromTemplate] private UiTransform ProgressFill { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Second reward, for players who have bought the event's card.</summary>
    [FromTemplate] private SceneObject PremiumSection { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards PremiumRewards { get; set; } = null!;
    /// <summary>Lock over the second reward. A press opens the page of the event's card.</summary>
    [FromTemplate] private Button Lock { get; set; } = null!;
    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>Underlying button of <see cref="ClaimButton"/>, which gets the keyboard focus.</summary>
    [FromTemplate] private Button ClaimControl { get; set; } = null!;

    public int StepId => _status.Step.Id;

    /// <summary>The rewards that were claimed last: the first ones, then those for players with the card.</summary>
    public ModuleShowRewards StepRewards => _premiumState == StepState.Claimed ? PremiumRewards : Rewards;

    /// <param name="premiumState">State of the second reward; null if there is none.</param>
    /// <param name="isDefault">Whether the Enter key claims this quest.</param>
    internal void Show(EventStepStatus status, StepState? premiumState, bool isDefault, EventContext context)
    {
        var quest = (EventQuestData)status.Step;
        (_status, _premiumState) = (status, premiumState);
        Icon.Sprite = IconHelper.GetQuestAchievementIcon(quest.IconName);
        Description.Content = quest.GetDescription();
        Count.Content = status.State == StepState.Claimed ? "claimed".Localize() : $"{Math.Min(status.Progress, status.Required)}/{status.Required}";
        Rewards.ShowRewards(quest.Rewards, isClaimed: status.State == StepState.Claimed);
        PremiumSection.ActiveSelf = premiumState is not null;
        if (premiumState is { } state) PremiumRewards.ShowRewards(quest.PremiumRewards, isClaimed: state == StepState.Claimed);
        Lock.Object.ActiveSelf = premiumState is StepState.NotReached && LiveEvents.ArenaQuests.TypedProgress is not { HasCard: true };
        Group.Alpha = status is { State: StepState.Claimed, Claim: null } ? ClaimedAlpha : 1;
        ProgressFill.SizeDelta = new Vector2(ProgressFill.SizeDelta.X,
            Rect.Size.Y * (status.State == StepState.NotReached ? Math.Min(1, (float)status.Progress / status.Required) : 1));
        ClaimButton.Object.ActiveSelf = status.Claim is not null;
        Count.Object.ActiveSelf = status.Claim is null;
        if (status.Claim is { } claim) ClaimButton.Show(claim, context);
        ClaimControl.IsDefault = isDefault;
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_status));
        Lock.Clicked.Add(_ => Object.GetInParents<ModuleUIEvent>()?.SelectEvent(GameEventType.EVENT_ARENA_CARD));
    }
}
