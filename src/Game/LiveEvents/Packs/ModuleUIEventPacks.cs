/*
 * Requests the event's progress each time it is shown, but draws the shop page at once from what
 * is known locally. Purchases, shop changes and received progress draw it again while it is open.
 */
namespace Eightfold;

/// <summary>Packs that an event sells. The panel closes when the event ends.</summary>
public sealed class ModuleUIEventPacks : AnimatedPanel
{
    public GameEventType Event { get; set; }

    [FromTemplate] private ShopPage Packs { get; set; } = null!;

    private static PlayerContext Player => PlayerContext.Local;

    /// <summary>
    /// Without a run, the end is one day from now, so the page and CloseAt still get a time.
    /// </summary>
    private long EndTime => Player.Events.GetRun(Event)?.EndTime ?? Player.Rules.Now + TimeHelper.SecondsInDay;

    protected override void OnCreated() => SignalBase.Listen(this, Refresh, ShopSignals.Bought, ShopSignals.Changed, LiveEventSignals.ProgressReceived);

    protected override void OnShow()
    {
        LiveEventRequests.RequestProgress(Event);
        if (!IsReturning) Packs.OnOpened();
        Refresh();
        CloseAt(EndTime);
    }

    private void Refresh()
    {
        if (IsOpened) Packs.Show(new ShopTabContent("", LiveEvents.All[Event].Shop) { GetEndTime = _ => EndTime }, Player);
    }
}
