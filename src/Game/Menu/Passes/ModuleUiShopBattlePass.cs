/*
 * Sells the packs of the battle pass shop event and shows a costume from them on a figure. Refresh
 * redraws the header, the packs and the figure; it runs on show, on a filter change and on data or
 * shop signals. ShowTime runs apart from it, on show and then once a second, and withdraws the
 * panel when the event has no current run.
 */
namespace Eightfold;

/// <summary>Shop for the currency that all passes give. Most packs are costumes. Owned ones are hidden by default.</summary>
public sealed class ModuleUiShopBattlePass : ModuleNonAnimatorPanel
{
    /// <summary>Figure of a hero in the first costume that the player doesn't own.</summary>
    [FromTemplate] private EventGuest Guest { get; set; } = null!;

    [FromTemplate] private HeadBlock Head { get; set; } = null!;
    [FromTemplate] private CounterBlock Counter { get; set; } = null!;
    [FromTemplate] private Toggle OwnedFilter { get; set; } = null!;
    [FromTemplate] private Text RemainTimeTxt { get; set; } = null!;

    private static LiveEvent<PlayerEventOffers> Live => LiveEvents.BattlePassShop;

    protected override void OnCreated()
    {
        OwnedFilter.Changed.Add(isOn =>
        {
            Counter.HidesOwned = !isOn;
            Refresh();
        });
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => Every(1, ShowTime);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(Live.Money);
        GameEventHandler.GetPlayerEventData(Live.Type);
        // Coming back from another panel keeps the player's filter. Otherwise the toggle and the
        // counter are reset together, as they hold opposite values.
        if (!IsBack) (OwnedFilter.On, Counter.HidesOwned) = (false, true);
        Refresh();
        ShowTime();
    }

    private void Refresh()
    {
        if (!IsOpened || Live.Now is not { } now) return;
        // A player without a record yet gets a newly created one, so that the shop can still be
        // drawn.
        var standing = Live.Standing ?? Live.CreateRecord();
        Head.Show(Live, standing, now);
        Counter.Show(Live, standing, now);
        var worn = Live.Shop!.Packs.OnSale(PlayerContext.Local)
            .Select(pack => pack.Rewards[0])
            .FirstOrDefault(thing => thing.Type == TypeResources.Costume && !PlayerContext.Local.Owns(thing));
        // With no unowned costume left, the figure keeps the last one. An unchanged costume isn't
        // loaded again at each refresh.
        if (worn is not null && worn.Id != Guest.Costume) Guest.Show(worn.Id);
    }

    private void ShowTime()
    {
        if (!IsOpened) return;
        if (Live.Now is { } now) RemainTimeTxt.WriteTimeSpan(now.Run.EndTime - now.Now);
        else WithdrawWithPopups();
    }
}
