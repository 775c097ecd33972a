namespace Eightfold;

/// <summary>Milestone reward: not reached, claimable or claimed.</summary>
public sealed class MilestoneCell : SceneComponent
{
    private Action? _claim;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>Points or level that the reward requires.</summary>
    [FromTemplate] private Text? RequiredText { get; set; }

    /// <summary>On if the player has reached the required points or level.</summary>
    [FromTemplate] private Toggle? ReachedMark { get; set; }

    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private SceneObject? Lock { get; set; }
    [FromTemplate] private Button? ClaimButton { get; set; }

    /// <param name="required">Points or level that the reward requires.</param>
    /// <param name="claim">Claims the reward; null if that isn't possible now.</param>
    /// <param name="pressed">Called by a press if the reward can't be claimed; null to show its details.</param>
    public void Show(Resource reward, int required, bool isReached, bool isClaimed, bool isLocked, Action? claim, Action? pressed = null)
    {
        _claim = claim;
        Reward.InitData(reward, reward.Type == ResourceType.Money ? "{0}" : "×{0}", isClaimed);
        Reward.SetGrayScale(isClaimed);
        Reward.SetOnClick(cell => (claim ?? pressed ?? (() => RewardDetails.ShowDetailOfCell(cell)))());
        if (RequiredText.OrNull() is { } label) label.Content = required.Format();
        if (ReachedMark.OrNull() is { } mark) mark.On = isReached;
        if (Lock.OrNull() is { } lockIcon) lockIcon.ActiveSelf = isLocked && !isClaimed;
        Glow.ActiveSelf = claim is not null;
        if (ClaimButton.OrNull() is { } button) button.Object.ActiveSelf = claim is not null;
    }

    protected override void OnCreated() => ClaimButton.OrNull()?.Clicked.Add(_ => _claim?.Invoke());
}
