namespace Eightfold;

/// <summary>Popup with a list of rewards, as a preview, to claim, or in exchange for a price or an ad.</summary>
public sealed class ModuleUIBigReward : AnimatorUGUIPanel
{
    private Action? _clickWatchAd;
    private Action? _clickBuy;

    /// <summary>Called by the claim button, until another action is set.</summary>
    public Action? OnClickClaimButton { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Buttons for buying the rewards and for watching an ad.</summary>
    [FromTemplate] private SceneObject SurvivalButtons { get; set; } = null!;

    [FromTemplate] private Button BuyButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Price { get; set; } = null!;
    [FromTemplate] private Button WatchAdButton { get; set; } = null!;
    [FromTemplate] private Text WatchAdRemainValue { get; set; } = null!;

    /// <summary>Shows rewards with a claim button.</summary>
    public void Show(bool canClaim, IReadOnlyList<Resource> rewards, string titleLocalize)
    {
        ShowPreview(rewards, titleLocalize);
        ClaimButton.Object.ActiveSelf = true;
        ClaimButton.Interactable = canClaim;
    }

    /// <summary>Shows rewards as a preview, without buttons.</summary>
    public void ShowPreview(IReadOnlyList<Resource>? rewards, string titleLocalize)
    {
        Title.Content = titleLocalize.Localize();
        Rewards.Object.ActiveSelf = rewards is { Count: > 0 };
        Rewards.GenerateRewards(rewards, "×{0}");
        ClaimButton.Object.ActiveSelf = SurvivalButtons.ActiveSelf = false;
    }

    /// <summary>Offers rewards for a price, or for watching an ad, which is limited per day.</summary>
    /// <param name="adsMax">Maximum number of ads per day; -1 for no limit.</param>
    public void Show(
        string titleLocalize, bool canBuy, Money buyCost, IReadOnlyList<Resource>? rewards,
        Action? onWatchAd, Action? onBuy, int adsClaimed, int adsMax)
    {
        ShowPreview(rewards, titleLocalize);
        (_clickWatchAd, _clickBuy) = (onWatchAd, onBuy);
        SurvivalButtons.ActiveSelf = true;
        BuyButton.Interactable = canBuy;
        Price.SetMoney(buyCost);
        var isLimited = adsClaimed != -1 && adsMax != -1;
        WatchAdButton.Interactable = !isLimited || adsClaimed < adsMax;
        WatchAdRemainValue.Content = isLimited ? $"{adsClaimed}/{adsMax}" : "";
    }

    public void Claim()
    {
        Close();
        OnClickClaimButton?.Invoke();
    }

    public void Buy() => CloseAndInvoke(TakeCallback(ref _clickBuy));

    public void WatchAd() => CloseAndInvoke(TakeCallback(ref _clickWatchAd));

    private void CloseAndInvoke(Action? action)
    {
        Close();
        action?.Invoke();
    }
}
