/*
 * Places one chest's milestone rewards along a bar that fills with the player's draw count. Show
 * looks up the track by chest id, hides the whole component if there is none, and otherwise lays
 * out one cell per milestone through the list that OnCreated prepares, so OnCreated has to run
 * first. Players without access still see the rewards, but their cells get the VIP notice as a
 * callback.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Rewards for the number of draws from a golden chest, along a progress bar.</summary>
public sealed class ChestTrack : SceneComponent
{
    private CellList<LadderCell> _cells = null!;

    [FromTemplate] private Template RewardTemplate { get; set; } = null!;
    [FromTemplate] private UiTransform Rewards { get; set; } = null!;
    [FromTemplate] private Text Draws { get; set; } = null!;
    [FromTemplate] private Text Goal { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;

    public void Show(ShopGachaPack chest, PlayerContext player)
    {
        var track = Loaders.GachaProgressData.Get()!.GetGachaProgressDetail(chest.Id);
        // Set in both directions, so the track reappears when a chest with milestones follows one
        // without.
        Object.ActiveSelf = track is not null;
        if (track is null) return;
        var (draws, isOpen) = (player.Shop.GachaProgress.Of(chest.Id), GachaProgressDetail.IsOpenTo(player));
        Draws.Content = $"{draws}";
        Goal.Content = UtilityGame.Format("of_number".Localize(), track.MaxMilestone);
        // The cast keeps the fraction: 30 draws of 120 give 0.25, while 150 are capped at 1.
        Progress.Fill = Math.Min(1, draws / (float)track.MaxMilestone);
        _cells.Show([.. track.Milestones], (cell, landmark) =>
        {
            var isReached = draws >= landmark.Key;
            // Only the first reward of a milestone is shown, so its list must not be empty.
            cell.Show(landmark.Value[0], landmark.Key, isReached, isReached && isOpen, !isOpen, claim: null, isOpen ? null : TellWhoHasThem);
            ((UiTransform)cell.Transform).AnchoredPosition = new Vector2(Rewards.Size.X * landmark.Key / track.MaxMilestone, 0);
            cell.Transform.LocalScale = new Vector3(new Vector2(landmark.Key == track.MaxMilestone ? 1.3f : 1), 1);
        });
    }

    /// <summary>Tells the player which VIP level unlocks the rewards, and offers to open the VIP screen.</summary>
    private static void TellWhoHasThem() => PopupManager_uGUI.Instance.OpenNotification(
        UtilityGame.Format("need_vip_to_unlock_function".Localize(),
            Loaders.VipData.Get()!.VipConfigDataList.First(level => level.GachaAccumulationUnlock).VipLevel),
        () => ModuleUiVipSystem.Open(byAdverts: false), isYesNo: true);

    protected override void OnCreated() => _cells = new CellList<LadderCell>(RewardTemplate, Rewards);
}
