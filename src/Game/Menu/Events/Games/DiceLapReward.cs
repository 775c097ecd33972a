/*
 * Fills the cell of one lap reward; whether that lap count is reached decides the claimed mark and
 * the caption colour.
 */
namespace Eightfold;

/// <summary>Reward for a number of laps around the board.</summary>
public sealed class DiceLapReward : SceneComponent
{
    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private Text Caption { get; set; } = null!;

    internal void Show(RewardStep lap, bool isReached)
    {
        // Only an unreached reward goes through the replacement of duplicate costumes; a reached
        // one appears as the step lists it.
        Reward.InitData(isReached ? lap.Rewards[0] : DataAccountPlayer.Account.ReplaceDuplicateCostume(lap.Rewards[0]), "{0}", isClaimed: isReached);
        Caption.Content = UtilityGame.Format("lap".Localize(), lap.RequiredAmount);
        Caption.Color = isReached ? TextColors.Good : TextColors.Primary;
    }

    protected override void OnCreated() => Reward.SetOnClick(RewardDetails.ShowDetailOfCell);
}
