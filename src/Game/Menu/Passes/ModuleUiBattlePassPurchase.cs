/*
 * Hands the pass to its offers when it is shown, and on a shop signal either closes, if the pass
 * is premium by then, or fills the offers again.
 */
namespace Eightfold;

/// <summary>Popup that sells the premium track of a pass. It closes after the purchase.</summary>
public sealed class ModuleUiBattlePassPurchase : AnimatedPanel, IPassPopup
{
    private LiveEvent _liveEvent = null!;

    [FromTemplate] private PassOffers Offers { get; set; } = null!;

    public void Show(LiveEvent liveEvent)
    {
        _liveEvent = liveEvent;
        if (liveEvent is { ActiveContext: { } context, Progress: IPass pass }) Offers.Show(liveEvent, pass, context);
    }

    protected override void OnCreated() => SignalBase.Listen(this, () =>
    {
        if (!IsOpened) return;
        // Progress that isn't a pass compares as null here, so the popup stays open.
        if ((_liveEvent.Progress as IPass)?.IsPremium == true) CloseThis();
        else Show(_liveEvent);
    }, ShopSignals.Bought, ShopSignals.Changed);
}
