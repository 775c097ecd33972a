namespace Eightfold;

/// <summary>
/// Popup with all rewards of a pass, those of the free track next to those of the premium track. Items that are in both
/// tracks come first, in the same order.
/// </summary>
public sealed class ModuleUiBattlePassRewardReview : AnimatedPanel, IPassPopup
{
    private LiveEvent _liveEvent = null!;

    [FromTemplate] private SceneObject FreeTrack { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards NormalRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards PremiumRewards { get; set; } = null!;
    [FromTemplate] private Button UnlockPremiumBtn { get; set; } = null!;

    public void Show(LiveEvent liveEvent)
    {
        _liveEvent = liveEvent;
        if (liveEvent is not { ActiveContext: { } context, Progress: IPass pass }) return;
        var (free, premium) = (CombineTrack(isPremium: false), CombineTrack(isPremium: true));
        FreeTrack.ActiveSelf = free.Count > 0;
        var shared = free.FindAll(freeItem => premium.Exists(premiumItem => IsSameItem(freeItem, premiumItem)));
        NormalRewards.ShowRewards([.. shared, .. free.Except(shared)], "×{0}");
        PremiumRewards.ShowRewards([.. shared.Select(freeItem => premium.Find(premiumItem => IsSameItem(freeItem, premiumItem))!),
            .. premium.Where(premiumItem => !shared.Exists(freeItem => IsSameItem(freeItem, premiumItem)))], "×{0}");
        UnlockPremiumBtn.Object.ActiveSelf = !pass.IsPremium;

        List<Resource> CombineTrack(bool isPremium) =>
            Resource.Combine(liveEvent.Claims
                .OfType<PassClaim>()
                .Where(claim => claim.IsPremium == isPremium)
                .SelectMany(claim => claim.Steps(context), (claim, step) => (step.Rewards, IsClaimed: claim.StateOf(pass, step, context) == StepState.Claimed))
                .SelectMany(level => level.IsClaimed ? level.Rewards : level.Rewards.Select(DataAccountPlayer.Account.ReplaceDuplicateCostume)));
    }

    /// <summary>Closes the popup, and opens the packs that unlock the premium track like the button on the pass screen.</summary>
    public void OpenPremiumOffer()
    {
        Close();
        if (MainMenuCanvas.Instance?.Panels.GetOpenPanel(_liveEvent.Screen) is ModuleUiBattlePassScreen screen) screen.OpenPremiumOffer();
    }

    private static bool IsSameItem(Resource freeItem, Resource premiumItem) => freeItem.Type == premiumItem.Type && freeItem.Id == premiumItem.Id;
}
