namespace Eightfold;

/// <summary>
/// Shop on the boss trial's screen. Some packs are for the player alone, others come from a stock that all players of
/// the server share.
/// </summary>
public sealed class BossTrialShopPage : SceneComponent
{
    /// <summary>Seconds until the shared stock is requested from the server again.</summary>
    private const int RefreshSeconds = 30;

    /// <summary>Time of the last request or response.</summary>
    private long _lastRefreshTime;

    [FromTemplate] private LiveEventPage Shop { get; set; } = null!;
    [FromTemplate] private Text RefreshCountdown { get; set; } = null!;

    protected override void OnCreated()
    {
        LiveEventSignals.ProgressReceived.Listen(this, _ => Show());
        ShopSignals.Changed.Listen(this, Show);
        // Other players buy from the shared stock, too.
        ShopSignals.SharedStockRequested.Listen(this, EventBossTrialHandler.RequestServerPurchases);
        EventBossTrialHandler.ServerPurchasesReceived.Listen(this, () =>
        {
            _lastRefreshTime = GameManager.GetCurrentTime();
            Show();
        });
    }

    protected override void OnActivated()
    {
        if (LiveEvents.BossTrialShop.Progress is null) LiveEventRequests.RequestProgress(LiveEvents.BossTrialShop.Type);
        Every(1, Tick);
        Tick();
        Show();
    }

    private void Show()
    {
        if (Object.IsActive) Shop.Show(LiveEvents.BossTrialShop);
    }

    private void Tick()
    {
        var secondsLeft = _lastRefreshTime + RefreshSeconds - GameManager.GetCurrentTime();
        RefreshCountdown.Content = secondsLeft > 0 ? $"{TextKeys.PURCHASE_LIMITS_RESET_IN.Localize()} {TimeHelper.ToMinutesString(secondsLeft)}"
            : "reloading".Localize();
        if (secondsLeft > 0) return;
        _lastRefreshTime = GameManager.GetCurrentTime();
        EventBossTrialHandler.RequestServerPurchases();
    }
}
