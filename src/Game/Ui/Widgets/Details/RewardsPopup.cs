namespace Eightfold;

/// <summary>Popup with a list of rewards, as a preview, to claim, or in exchange for a price or an ad.</summary>
public sealed class RewardsPopup : AnimatedPanel
{
    private Action? _onWatchAd;
    private Action? _onBuy;
    private Action<RewardsPopup>? _showOffer;

    /// <summary>Called whenever the player presses the claim button. Stays set when the popup closes.</summary>
    public Action? OnClaimed { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Buttons for buying the rewards and for watching an ad.</summary>
    [FromTemplate] private SceneObject OfferButtons { get; set; } = null!;

    [FromTemplate] private Button BuyButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Price { get; set; } = null!;
    [FromTemplate] private Button WatchAdButton { get; set; } = null!;
    [FromTemplate] private Text WatchedAdsText { get; set; } = null!;

    /// <summary>Shows rewards with a claim button.</summary>
    public void Show(bool canClaim, IReadOnlyList<Resource> rewards, string titleKey)
    {
        ShowPreview(rewards, titleKey.Localize());
        ClaimButton.Object.ActiveSelf = true;
        ClaimButton.Interactable = canClaim;
    }

    /// <summary>Shows rewards as a preview, without buttons.</summary>
    public void ShowPreview(IReadOnlyList<Resource>? rewards, string title)
    {
        Title.Content = title;
        Rewards.Object.ActiveSelf = rewards is { Count: > 0 };
        Rewards.ShowRewards(rewards, "×{0}");
        ClaimButton.Object.ActiveSelf = OfferButtons.ActiveSelf = false;
        _showOffer = null;
    }

    /// <summary>Shows an offer, and updates it whenever the account is reloaded.</summary>
    public void ShowOffer(Action<RewardsPopup> show)
    {
        show(this);
        _showOffer = show;
    }

    /// <summary>Offers rewards for a price, or for watching an ad, which is limited per day.</summary>
    /// <param name="maxAds">Maximum number of ads per day; -1 for no limit.</param>
    public void Show(
        string titleKey, bool canBuy, Money buyCost, IReadOnlyList<Resource>? rewards,
        Action? onWatchAd, Action? onBuy, int watchedAds, int maxAds)
    {
        ShowPreview(rewards, titleKey.Localize());
        (_onWatchAd, _onBuy) = (onWatchAd, onBuy);
        OfferButtons.ActiveSelf = true;
        BuyButton.Interactable = canBuy;
        Price.SetMoney(buyCost);
        var isLimited = watchedAds != -1 && maxAds != -1;
        WatchAdButton.Interactable = !isLimited || watchedAds < maxAds;
        WatchedAdsText.Content = isLimited ? $"{watchedAds}/{maxAds}" : "";
    }

    public void Claim()
    {
        Close();
        OnClaimed?.Invoke();
    }

    public void Buy() => CloseAndInvoke(TakeCallback(ref _onBuy));

    public void WatchAd() => CloseAndInvoke(TakeCallback(ref _onWatchAd));

    protected internal override void OnAccountReloaded()
    {
        if (_showOffer is { } show) ShowOffer(show);
    }

    private void CloseAndInvoke(Action? action)
    {
        Close();
        action?.Invoke();
    }
}
