namespace Eightfold;

/// <summary>What there is once for all of an event together: it waits until everything is done, and for some it is sold.</summary>
public sealed class GiftBlock : EventBlock
{
    private LiveEvent _live = null!;
    private PurchasePack? _pack;

    /// <summary>There it is seen from close by, and there it is taken; without, it is taken here.</summary>
    public MainMenuPanelType? Panel { get; set; }

    /// <summary>Said as long as that isn't so.</summary>
    [TextKey] public string NotYet { get; set; } = "event_nothing_claimed";

    [FromTemplate] private PriceButton TakeButton { get; set; } = null!;

    /// <summary>What is inside, where one can see it before.</summary>
    [FromTemplate] private ModuleShowRewards Inside { get; set; } = null!;

    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private SceneObject Tick { get; set; } = null!;

    private GiftClaim Gift => _live.Claims.OfType<GiftClaim>().Single();

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        var ready = Gift.ReadySteps(standing, now).FirstOrDefault();
        _pack = live.Shop?.Packs.OnSale(PlayerContext.Local).FirstOrDefault(pack => live.Shop.Check(pack, PlayerContext.Local) == LogicCode.SUCCESS);
        Inside.GenerateRewards(Resource.Combine(ready?.Rewards ?? (_pack is null ? Gift.Preview(now) : live.Shop!.RewardsOf(_pack, PlayerContext.Local))
            ?? []));
        Light.ActiveSelf = ready is not null;
        Tick.ActiveSelf = ready is null && _pack is null && Gift.IsTaken(standing);
        TakeButton.Object.ActiveSelf = !Tick.ActiveSelf;
        if (Panel is not null && ready is null) TakeButton.Show("see".Localize(), null, isOn: true, isGold: false);
        else if (_pack is { } pack) TakeButton.Show(pack, isOn: true, isGold: true);
        else TakeButton.Show("claim".Localize(), null, isOn: true, isGold: ready is not null);
    }

    protected override void OnCreated() => TakeButton.Clicked.Add(_ =>
    {
        if (_live is not { Now: { } now, Standing: { } standing }) return;
        if (Panel is { } panel) MainMenuCanvas.Open(panel);
        else if (Gift.ReadySteps(standing, now).FirstOrDefault() is { } ready) GameEventHandler.Claim(_live, Gift, ready);
        else if (_pack is { } pack) ShopHandler.Buy(_live.Shop!, pack);
        else AndroidUtils.ShowToast(NotYet.Localize());
    });
}
