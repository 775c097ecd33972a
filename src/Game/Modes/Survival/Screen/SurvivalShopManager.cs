/*
 * Lists the survival packs on sale for the player and counts down to the end of the shop's week.
 * The list is rebuilt on activation and whenever account data or the shop changes; the countdown
 * runs on a repeating timer. Once the week has passed, the timer's next call requests new event
 * times and survival data, and a flag stops later calls from repeating that request.
 */
namespace Eightfold;

/// <summary>What survival coins buy, so often in a week.</summary>
public sealed class SurvivalShopManager : SceneComponent
{
    private bool _hasAsked;
    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Content { get; set; } = null!;
    [FromTemplate] private Text TimeToEnd { get; set; } = null!;

    /// <summary>Who sells.</summary>
    [FromTemplate] private Skeleton Keeper { get; set; } = null!;

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Content);
        AnySignal.Listen(this, Show, AccountSignals.GetDataPlayer, ShopSignals.Changed);
    }

    protected override void OnActivated()
    {
        Keeper.Set(0, "idle", loop: true);
        Show();
        // Called directly as well, so the text is set on activation rather than left to the timer.
        UpdateTime();
        Every(1, UpdateTime);
    }

    private void Show()
    {
        var (family, player) = (PurchaseFamily.Survival, PlayerContext.Local);
        _cells.Show([.. family.Packs.OnSale(player)], (cell, pack) => cell.Show(family, pack, player));
    }

    /// <summary>When the week is over, the next one is asked for, once.</summary>
    private void UpdateTime()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL_SHOP) is not { } week) return;
        var left = week.EndTime - GameManager.GetCurrentTime();
        // Exactly 0 is still shown as time left; only a negative value leads to the request, and
        // the last text then stays in place.
        if (left >= 0) TimeToEnd.Content = UtilityGame.Format("new_wares_in".Localize(), TimeHelper.ToTimeSpanString(left));
        else if (!_hasAsked)
        {
            _hasAsked = true;
            AccountDataHandler.GetPlayerData(PlayerDataType.EVENT_TIME, PlayerDataType.SURVIVAL);
        }
    }
}
