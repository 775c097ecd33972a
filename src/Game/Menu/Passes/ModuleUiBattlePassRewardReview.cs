namespace Eightfold;

/// <summary>
/// Popup with all rewards of a pass, those of the free track next to those of the premium track. Items that are in both
/// tracks come first, in the same order.
/// </summary>
public sealed class ModuleUiBattlePassRewardReview : AnimatorUGUIPanel, IPassPopup
{
    private LiveEvent _live = null!;

    [FromTemplate] private SceneObject FreeTrack { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards NormalRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards PremiumRewards { get; set; } = null!;
    [FromTemplate] private Button UnlockPremiumBtn { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live is not { ActiveContext: { } context, Progress: IPass pass }) return;
        var (free, premium) = (CombineTrack(isPremium: false), CombineTrack(isPremium: true));
        FreeTrack.ActiveSelf = free.Count > 0;
        var shared = free.FindAll(a => premium.Exists(b => IsSameItem(a, b)));
        NormalRewards.GenerateRewards([.. shared, .. free.Except(shared)], "×{0}");
        PremiumRewards.GenerateRewards([.. shared.Select(a => premium.Find(b => IsSameItem(a, b))!),
            .. premium.Where(b => !shared.Exists(a => IsSameItem(a, b)))], "×{0}");
        UnlockPremiumBtn.Object.ActiveSelf = !pass.IsPremium;

        List<Resource> CombineTrack(bool isPremium) =>
            Resource.Combine(live.Claims
                .OfType<PassClaim>()
                .Where(claim => claim.IsPremium == isPremium)
                .SelectMany(claim => claim.Steps(context))
                .SelectMany(step => step.Rewards));
    }

    public void Unlock()
    {
        Close();
        MainMenuCanvas.Open<ModuleUiBattlePassPurchase>(MainMenuPanelType.BattlePassPurchasePopup)?.Show(_live);
    }

    private static bool IsSameItem(Resource a, Resource b) => a.Type == b.Type && a.Id == b.Id;
}
