namespace Eightfold;

/// <summary>The shop of the boss trial, on the trial's own screen: a shelf for the player, and one that the whole server shares.</summary>
public sealed class BossTrialShopPage : SceneComponent
{
    /// <summary>So long it is believed what was left on the shared shelf.</summary>
    private const int RefreshTime = 30;

    /// <summary>When that was last asked or heard.</summary>
    private long _lastTimeRefresh;

    [FromTemplate] private ModuleTabEvent Shop { get; set; } = null!;
    [FromTemplate] private Text RefreshTxt { get; set; } = null!;

    protected override void OnCreated()
    {
        LiveEventSignals.GetDataEvent.Listen(this, _ => Show());
        ShopSignals.Changed.Listen(this, Show);
        // Others buy there, too.
        ShopSignals.AskedOfAll.Listen(this, EventBossTrialHandler.RefreshServerShop);
        EventBossTrialHandler.EventBossTrialShopServerPackGet.Listen(this, () =>
        {
            _lastTimeRefresh = GameManager.GetCurrentTime();
            Show();
        });
    }

    protected override void OnActivated()
    {
        if (LiveEvents.BossTrialShop.Standing is null) GameEventHandler.GetPlayerEventData(LiveEvents.BossTrialShop.Type);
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
        var left = _lastTimeRefresh + RefreshTime - GameManager.GetCurrentTime();
        RefreshTxt.Content = left > 0 ? $"{Keys.SHOP_RELOAD.Localize()} {TimeHelper.ToTimeSpanStringMinutes(left)}" : "reloading".Localize();
        if (left > 0) return;
        _lastTimeRefresh = GameManager.GetCurrentTime();
        EventBossTrialHandler.RefreshServerShop();
    }
}
