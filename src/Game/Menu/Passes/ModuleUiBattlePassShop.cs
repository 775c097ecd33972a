namespace Eightfold;

/// <summary>
/// Shop where the player spends the currency that passes give as a reward. Most packs are costumes. Owned ones are
/// hidden by default.
/// </summary>
public sealed class ModuleUiBattlePassShop : UnanimatedPanel
{
    /// <summary>Figure of a hero in the first costume that the player doesn't own.</summary>
    [FromTemplate] private CostumedHero HeroFigure { get; set; } = null!;

    [FromTemplate] private EventHeaderBlock Header { get; set; } = null!;
    [FromTemplate] private CurrencyShopBlock PackList { get; set; } = null!;

    /// <summary>While on, packs that the player owns are shown, too.</summary>
    [FromTemplate] private Toggle ShowOwnedToggle { get; set; } = null!;

    [FromTemplate] private Text RemainTimeTxt { get; set; } = null!;

    private static LiveEvent<PlayerEventOffers> LiveEvent => LiveEvents.BattlePassShop;

    protected override void OnCreated()
    {
        ShowOwnedToggle.Changed.Add(isOn =>
        {
            PackList.HidesOwned = !isOn;
            Refresh();
        });
        SignalBase.Listen(this, Refresh, LiveEventSignals.ProgressReceived, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => Every(1, ShowTime);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(LiveEvent.EventCurrency);
        LiveEventRequests.RequestProgress(LiveEvent.Type);
        if (!IsReturning) (ShowOwnedToggle.On, PackList.HidesOwned) = (false, true);
        Refresh();
        ShowTime();
    }

    private void Refresh()
    {
        if (!IsOpened || LiveEvent.ActiveContext is not { } context) return;
        var progress = LiveEvent.Progress ?? LiveEvent.CreateRecord();
        Header.Show(LiveEvent, progress, context);
        PackList.Show(LiveEvent, progress, context);
        var costume = LiveEvent.Shop!.Packs.OnSale(PlayerContext.Local)
            .Select(pack => pack.Rewards[0])
            .FirstOrDefault(item => item.Type == ResourceType.Costume && !PlayerContext.Local.Owns(item));
        if (costume is not null && costume.Id != HeroFigure.CostumeId) HeroFigure.Show(costume.Id);
    }

    private void ShowTime()
    {
        if (!IsOpened) return;
        if (LiveEvent.ActiveContext is { } context) RemainTimeTxt.WriteTimeSpan(context.Run.EndTime - context.Now);
        else CloseWithPopups();
    }
}
