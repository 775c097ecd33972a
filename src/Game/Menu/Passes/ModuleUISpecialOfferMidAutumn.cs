namespace Eightfold;

/// <summary>Popup that sells packs of levels for the mid-autumn pass.</summary>
public sealed class ModuleUISpecialOfferMidAutumn : AnimatedPanel
{
    [FromTemplate] private PackShelfBlock Shelf { get; set; } = null!;

    protected override void OnCreated() => SignalBase.Listen(this, Refresh, ShopSignals.Bought, ShopSignals.Changed);

    protected override void OnShow() => Refresh();

    private void Refresh()
    {
        if (IsOpened) Shelf.Show(LiveEvents.MidAutumnPass.Shops[1]);
    }
}
