/*
 * Shows one quest as a banner, with its progress, its reward and, in some events, a second reward
 * for card holders. HungBlock calls Show with the quest's status after each change; the banner
 * keeps that status and hands it back through Claimed when the claim button is pressed. The block
 * also finds the banner by Step to get at its rewards.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Banner with a quest. Its colour rises with the progress.</summary>
public sealed class HungQuest : SceneComponent, IGiftCell
{
    private const float ClaimedAlpha = 0.55f;

    private EventStepStatus _gift;

    public Action<EventStepStatus>? Claimed { get; set; }

    [FromTemplate] private Group Group { get; set; } = null!;
    [FromTemplate] private UiTransform Risen { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Task { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Second reward, for players who have bought the event's card.</summary>
    [FromTemplate] private SceneObject Second { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Premium { get; set; } = null!;
    [FromTemplate] private Button Lock { get; set; } = null!;
    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>Underlying button of <see cref="ClaimButton"/>, which gets the keyboard focus.</summary>
    [FromTemplate] private Button Key { get; set; } = null!;

    public int Step => _gift.Step.Id;

    public ModuleShowRewards Gift => Rewards;

    /// <param name="second">State of the second reward; null if there is none.</param>
    /// <param name="isFirst">Whether the Enter key claims this quest.</param>
    internal void Show(EventStepStatus gift, StepState? second, bool isFirst, EventContext now)
    {
        var quest = (EventQuestData)gift.Step;
        _gift = gift;
        Icon.Sprite = IconHelper.GetQuestAchievementIcon(quest.IconName);
        Task.Content = quest.GetDescription();
        // Progress beyond the goal is cut off: 7 of 5 reads 5/5.
        Count.Content = gift.State == StepState.Claimed ? "claimed".Localize() : $"{Math.Min(gift.Done, gift.Required)}/{gift.Required}";
        Rewards.GenerateRewards(quest.Rewards, isClaimed: gift.State == StepState.Claimed);
        Second.ActiveSelf = second is not null;
        if (second is { } state) Premium.GenerateRewards(quest.PremiumRewards, isClaimed: state == StepState.Claimed);
        // The lock needs a second reward that is not reached and a player without the card;
        // missing player data counts as no card.
        Lock.Object.ActiveSelf = second is StepState.NotReached && LiveEvents.ArenaQuests.Player is not { HasCard: true };
        // A banner fades only when nothing is left to claim. If the first reward is taken but the
        // second still waits, it stays opaque.
        Group.Alpha = gift is { State: StepState.Claimed, Claim: null } ? ClaimedAlpha : 1;
        // Raises the colour in proportion to the progress: 3 of 10 on a banner 200 high gives 60.
        // Without the float cast the division would yield 0 until the goal. Any later state fills
        // the banner.
        Risen.SizeDelta = new Vector2(Risen.SizeDelta.X,
            Rect.Size.Y * (gift.State == StepState.NotReached ? Math.Min(1, (float)gift.Done / gift.Required) : 1));
        // Button and counter exclude each other. HungBlock relies on the button being hidden
        // without a claim, because it uses the claim unchecked.
        ClaimButton.Object.ActiveSelf = gift.Claim is not null;
        Count.Object.ActiveSelf = gift.Claim is null;
        if (gift.Claim is { } claim) ClaimButton.Show(claim, now);
        Key.IsFirst = isFirst;
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_gift));
        Lock.Clicked.Add(_ => Object.GetInParents<ModuleUIEvent>()?.SelectEvent(GameEventType.EVENT_ARENA_CARD));
    }
}
