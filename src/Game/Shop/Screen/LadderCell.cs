namespace Eightfold;

/// <summary>A reward on a ladder: still out of reach, to be claimed, or had.</summary>
public sealed class LadderCell : SceneComponent
{
    private Action? _claim;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private Text? Step { get; set; }
    [FromTemplate] private Toggle? Mark { get; set; }
    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private SceneObject? Lock { get; set; }
    [FromTemplate] private Button? ClaimButton { get; set; }

    /// <param name="step">What has to be reached for it.</param>
    /// <param name="claim">Null while it can't be claimed.</param>
    /// <param name="pressed">What a press does then; usually it says what the reward is.</param>
    public void Show(Resource reward, int step, bool isReached, bool isClaimed, bool isLocked, Action? claim, Action? pressed = null)
    {
        _claim = claim;
        Reward.InitData(reward, reward.Type == TypeResources.Money ? "{0}" : "×{0}", isClaimed);
        Reward.SetGrayScale(isClaimed);
        Reward.SetOnClick(cell => (claim ?? pressed ?? (() => RewardDetails.OnClickReward(cell)))());
        if (Step.OrNull() is { } label) label.Content = step.Format();
        if (Mark.OrNull() is { } mark) mark.On = isReached;
        if (Lock.OrNull() is { } closed) closed.ActiveSelf = isLocked && !isClaimed;
        Light.ActiveSelf = claim is not null;
        if (ClaimButton.OrNull() is { } button) button.Object.ActiveSelf = claim is not null;
    }

    protected override void OnCreated() => ClaimButton.OrNull()?.Clicked.Add(_ => _claim?.Invoke());
}
