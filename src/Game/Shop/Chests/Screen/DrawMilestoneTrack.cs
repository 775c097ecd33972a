/*
 * Shows how far the player's draws have come towards a chest's milestone rewards. ModuleUIGacha
 * calls Show on each refresh with the chest on display, and the component hides itself if that
 * chest has no track. It only displays: the cells get no claim action, because ModuleUIGacha
 * claims reached rewards through ChestHandler when a tab opens.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Rewards for the number of draws from a golden chest, along a progress bar.</summary>
public sealed class DrawMilestoneTrack : SceneComponent
{
    /// <summary>
    /// Null until OnCreated runs, which must happen before Show reaches a chest with a track.
    /// </summary>
    private CellList<MilestoneCell> _cells = null!;

    [FromTemplate] private Template RewardTemplate { get; set; } = null!;
    [FromTemplate] private UiTransform Rewards { get; set; } = null!;
    [FromTemplate] private Text Draws { get; set; } = null!;
    [FromTemplate] private Text MaxDraws { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;

    public void Show(ShopChest chest, PlayerContext player)
    {
        var track = AssetPaths.ChestDrawRewards.Get()!.FindTrack(chest.Id);
        Object.ActiveSelf = track is not null;
        if (track is null) return;
        // A chest without an entry in the player's draw points counts as 0 draws.
        var (draws, isOpen) = (player.Shop.DrawPoints.GetValueOrDefault(chest.Id), DrawRewardTrack.IsOpenTo(player));
        Draws.Content = $"{draws}";
        MaxDraws.Content = UtilityGame.Format("of_number".Localize(), track.MaxMilestone);
        Progress.Fill = Math.Min(1, draws / (float)track.MaxMilestone);
        // Cells sit in proportion to their draw count: with a maximum of 120, milestone 30 lies at
        // a quarter of the width of Rewards and 120 at its end, matching the bar's fill.
        _cells.Show([.. track.Milestones], (cell, milestone) =>
        {
            // Reaching the exact number is enough, so 30 draws complete milestone 30.
            var isReached = draws >= milestone.Key;
            cell.Show(milestone.Value[0], milestone.Key, isReached, isReached && isOpen, !isOpen, claim: null, isOpen ? null : ExplainUnlock);
            ((UiTransform)cell.Transform).AnchoredPosition = new Vector2(Rewards.Size.X * milestone.Key / track.MaxMilestone, 0);
            cell.Transform.LocalScale = new Vector3(new Vector2(milestone.Key == track.MaxMilestone ? 1.3f : 1), 1);
        });
    }

    /// <summary>Tells the player which VIP level unlocks the rewards, and offers to open the VIP screen.</summary>
    private static void ExplainUnlock() => PopupManager.Instance.OpenNotification(
        UtilityGame.Format("need_vip_to_unlock_function".Localize(),
            AssetPaths.VipData.Get()!.Levels.First(level => level.HasChestProgressRewards).VipLevel),
        () => ModuleUiVipSystem.Open(isByAds: false), isYesNo: true);

    protected override void OnCreated() => _cells = new CellList<MilestoneCell>(RewardTemplate, Rewards);
}
