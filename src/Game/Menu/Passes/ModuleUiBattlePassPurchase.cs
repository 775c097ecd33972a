namespace Eightfold;

/// <summary>Popup that sells the premium track of a pass. It closes after the purchase.</summary>
public sealed class ModuleUiBattlePassPurchase : AnimatorUGUIPanel, IPassPopup
{
    private LiveEvent _live = null!;

    [FromTemplate] private PassOffers Offers { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live is { Now: { } now, Standing: IPass pass }) Offers.Show(live, pass, now);
    }

    protected override void OnCreated() => AnySignal.Listen(this, () =>
    {
        if (!IsOpened) return;
        if ((_live.Standing as IPass)?.IsPremium == true) Withdraw();
        else Show(_live);
    }, ShopSignals.Bought, ShopSignals.Changed);
}
