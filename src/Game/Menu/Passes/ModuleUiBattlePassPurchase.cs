namespace Eightfold;

/// <summary>Popup that sells the premium track of a pass. It closes after the purchase.</summary>
public sealed class ModuleUiBattlePassPurchase : AnimatorUGUIPanel, IPassPopup
{
    private LiveEvent _live = null!;

    [FromTemplate] private PassOffers Offers { get; set; } = null!;

    public void Show(LiveEvent live)
    {
        _live = live;
        if (live is { ActiveContext: { } context, Progress: IPass pass }) Offers.Show(live, pass, context);
    }

    protected override void OnCreated() => SignalBase.Listen(this, () =>
    {
        if (!IsOpened) return;
        if ((_live.Progress as IPass)?.IsPremium == true) CloseThis();
        else Show(_live);
    }, ShopSignals.Bought, ShopSignals.Changed);
}
