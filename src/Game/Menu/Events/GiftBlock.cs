namespace Eightfold;

/// <summary>One-time reward for completing an event. In some events the player can also buy it.</summary>
public sealed class GiftBlock : EventBlock
{
    private LiveEvent _live = null!;
    private PurchasePack? _pack;

    /// <summary>Popup that shows the reward and claims it; null to claim it here.</summary>
    public MainMenuPanelType? Panel { get; set; }

    /// <summary>Toast when the player presses the button too early.</summary>
    [TextKey] public string NotYet { get; set; } = "event_nothing_claimed";

    [FromTemplate] private PriceButton TakeButton { get; set; } = null!;

    /// <summary>Contents of the reward, if known in advance.</summary>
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
