using System.Numerics;

namespace Eightfold;

/// <summary>Reward on the path of an event, with its condition and claim button.</summary>
public sealed class RewardPathMarker : SceneComponent, IRewardCell
{
    private const float ClaimAnimationSeconds = 0.35f, ClaimedScale = 0.75f, ClaimedAlpha = 0.8f;

    private EventStepStatus _status;
    private Vector3 _rewardScale;

    public Action<EventStepStatus>? Claimed { get; set; }

    /// <summary>Whether claimed rewards are hidden, so that only their base is visible.</summary>
    public bool HidesClaimed { get; set; }

    /// <summary>Sprites for the base of an unclaimed reward, used in turn. Empty if all rewards have the same base.</summary>
    public List<Sprite> UpcomingSprites { get; set; } = [];

    /// <summary>Sprites for the base of a claimed reward, used in turn. Empty if all rewards have the same base.</summary>
    public List<Sprite> ClaimedSprites { get; set; } = [];

    /// <summary>Id of the step; -1 before it is set.</summary>
    public int StepId { get; private set; } = -1;

    [FromTemplate] public ModuleShowRewards StepRewards { get; private set; } = null!;

    [FromTemplate] private UiGroup RewardGroup { get; set; } = null!;
    [FromTemplate] private Text Caption { get; set; } = null!;

    /// <summary>Tells how much time or progress is missing until the reward, or that the player has missed it.</summary>
    [FromTemplate] private Text Note { get; set; } = null!;

    /// <summary>Glow, shown while the reward can be claimed.</summary>
    [FromTemplate] private SceneObject ClaimableGlow { get; set; } = null!;

    /// <summary>Base below a reward that is neither claimed nor missed.</summary>
    [FromTemplate] private SceneObject UpcomingBase { get; set; } = null!;

    /// <summary>Base below a claimed reward.</summary>
    [FromTemplate] private SceneObject ClaimedBase { get; set; } = null!;

    /// <summary>Base below a missed reward.</summary>
    [FromTemplate] private SceneObject MissedBase { get; set; } = null!;

    /// <summary>Effect at the moment of the claim.</summary>
    [FromTemplate] private SceneObject ClaimEffect { get; set; } = null!;

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>Underlying button of <see cref="ClaimButton"/>, which gets the keyboard focus.</summary>
    [FromTemplate] private Button ClaimControl { get; set; } = null!;

    /// <param name="number">Number of the reward, from 1 on.</param>
    /// <param name="isNext">Whether this is the first reward that the player hasn't reached.</param>
    /// <param name="isDefault">Whether the Enter key claims this reward.</param>
    internal void Show(EventStepStatus status, int number, string caption, bool isNext, bool isDefault, EventContext context)
    {
        var (isClaimed, isMissed) = (status.State == StepState.Claimed, status.State == StepState.Missed && status.Claim is null);
        var isJustClaimed = isClaimed && StepId == status.Step.Id && _status.State != StepState.Claimed;
        (_status, StepId) = (status, status.Step.Id);
        Caption.Content = caption;
        Caption.Color = status.Claim is not null ? TextColors.Gold : isClaimed || isMissed ? TextColors.Secondary : TextColors.Primary;
        StepRewards.Object.ActiveSelf = !(isClaimed && HidesClaimed);
        StepRewards.ShowRewards(isClaimed ? status.Step.Rewards : [.. status.Step.Rewards.Select(DataAccountPlayer.Account.ReplaceDuplicateCostume)],
            isClaimed: isClaimed);
        // Players may press a reward only to see what it is. That must not spend their money, unlike the button with the price.
        StepRewards.ClaimPressed = status.Claim is null or { PaymentMethod: PaymentMethod.GameCurrency } ? null : () => Claimed?.Invoke(_status);
        StepRewards.Transform.LocalScale = _rewardScale * (isClaimed || isMissed ? ClaimedScale : 1);
        RewardGroup.Alpha = isClaimed || isMissed ? ClaimedAlpha : 1;
        (UpcomingBase.ActiveSelf, ClaimedBase.ActiveSelf, MissedBase.ActiveSelf) = (!isClaimed && !isMissed, isClaimed, isMissed);
        SetSprite(UpcomingBase, UpcomingSprites, number);
        SetSprite(ClaimedBase, ClaimedSprites, number);
        if (isJustClaimed)
        {
            // Doesn't use the normal scale, which some templates animate.
            ClaimedBase.AnimateNumber(0.7f, 1, ClaimAnimationSeconds, scale => ((UiTransform)ClaimedBase.Transform).ExtraScale = scale).Ease(Ease.OutBack)
                .InRealTime();
            ClaimEffect.Restart();
        }
        ClaimableGlow.ActiveSelf = ClaimButton.Object.ActiveSelf = status.Claim is not null;
        ClaimControl.IsDefault = isDefault;
        if (status.Claim is { } claim) ClaimButton.Show(claim, context);
        ShowNote(isMissed, isNext);
    }

    protected override void OnCreated()
    {
        _rewardScale = StepRewards.Transform.LocalScale;
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_status));
    }

    private void ShowNote(bool isMissed, bool isNext)
    {
        Note.Object.ActiveSelf = true;
        Note.Color = isMissed ? TextColors.Bad : TextColors.Good;
        if (isMissed) Note.Content = "event_missed".Localize();
        else if (_status.Claim?.PaymentMethod is PaymentMethod.GameCurrency or PaymentMethod.Ad)
            (Note.Content, Note.Color) = ("reclaim".Localize(), TextColors.Primary);
        else if (isNext && _status.SecondsLeft is { } seconds) Note.WriteTimeSpan(seconds);
        else if (isNext && _status.Remaining > 0) Note.Content = UtilityGame.Format("event_to_go".Localize(), _status.Remaining.Format());
        else Note.Object.ActiveSelf = false;
    }

    private static void SetSprite(SceneObject target, List<Sprite> sprites, int number)
    {
        if (sprites.Count > 0) target.Get<Image>()!.Sprite = sprites[(number - 1) % sprites.Count];
    }
}
