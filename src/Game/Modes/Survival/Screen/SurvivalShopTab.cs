namespace Eightfold;

/// <summary>Tab with the packs that are sold for survival coins, a limited number of times per week.</summary>
public sealed class SurvivalShopTab : SceneComponent
{
    private bool _hasRequestedNextWeek;
    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Content { get; set; } = null!;
    [FromTemplate] private Text TimeToEnd { get; set; } = null!;

    /// <summary>Animated shopkeeper.</summary>
    [FromTemplate] private Skeleton Shopkeeper { get; set; } = null!;

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Content);
        SignalBase.Listen(this, Show, AccountSignals.PartsRequestAnswered, ShopSignals.Changed);
    }

    protected override void OnActivated()
    {
        Shopkeeper.Play(0, "idle", loop: true);
        Show();
        UpdateTime();
        Every(1, UpdateTime);
    }

    private void Show()
    {
        var (family, player) = (PackFamily.SurvivalShop, PlayerContext.Local);
        _cells.Show([.. family.Packs.OnSale(player)], (cell, pack) => cell.Show(family, pack, player));
    }

    /// <summary>Updates the time until the shop's next week, and requests the new week's times once it has passed.</summary>
    private void UpdateTime()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.SURVIVAL_SHOP) is not { } week) return;
        var secondsLeft = week.EndTime - GameManager.GetCurrentTime();
        if (secondsLeft >= 0)
        {
            _hasRequestedNextWeek = false;
            TimeToEnd.Content = UtilityGame.Format("new_wares_in".Localize(), TimeHelper.FormatTime(secondsLeft));
        }
        else if (!_hasRequestedNextWeek)
        {
            _hasRequestedNextWeek = true;
            AccountDataHandler.RequestParts(PlayerDataType.EVENT_TIME, PlayerDataType.SURVIVAL);
        }
    }
}
