/*
 * Offers an event's completion reward, which can be claimed, bought as a shop pack or opened in a
 * preview panel. Show works out what is ready and which pack can be bought, then draws the
 * contents, marks and button from that. The click handler checks the claim again against the
 * event's current progress, but uses the pack that Show stored.
 */
namespace Eightfold;

/// <summary>One-time reward for completing an event. In some events the player can also buy it.</summary>
public sealed class CompletionRewardBlock : EventBlock
{
    private LiveEvent _liveEvent = null!;
    private PurchasePack? _pack;

    /// <summary>Popup that shows the reward and claims it; null to claim it here.</summary>
    public PanelType? PreviewPanel { get; set; }

    /// <summary>Toast when the player presses the button too early.</summary>
    [TextKey] public string TooEarlyKey { get; set; } = "event_nothing_claimed";

    [FromTemplate] private PriceButton ClaimButton { get; set; } = null!;

    /// <summary>Contents of the reward, if known in advance.</summary>
    [FromTemplate] private ModuleShowRewards Contents { get; set; } = null!;

    [FromTemplate] private SceneObject Glow { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;

    /// <summary>
    /// Throws unless the event has exactly one GiftClaim.
    /// </summary>
    private GiftClaim RewardClaim => _liveEvent.Claims.OfType<GiftClaim>().Single();

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var ready = RewardClaim.ReadySteps(progress, context).FirstOrDefault();
        _pack = liveEvent.Shop?.Packs.OnSale(PlayerContext.Local).FirstOrDefault(pack =>
            liveEvent.Shop.CheckAvailability(pack, PlayerContext.Local) == LogicCode.SUCCESS);
        // Rewards that are ready come first, then the pack's contents, then the claim's preview;
        // if that is null, too, the list is empty.
        Contents.ShowRewards(Resource.Combine(ready?.Rewards
            ?? (_pack is null ? RewardClaim.PreviewRewards(context) : liveEvent.Shop!.RewardsOf(_pack, PlayerContext.Local))
            ?? []));
        Glow.ActiveSelf = ready is not null;
        // A claimed reward isn't marked while a pack can still be bought, because the mark hides
        // the button.
        ClaimedMark.ActiveSelf = ready is null && _pack is null && RewardClaim.IsClaimed(progress);
        ClaimButton.Object.ActiveSelf = !ClaimedMark.ActiveSelf;
        // The button stays enabled even with nothing to claim, so that an early press can reach
        // the toast.
        if (PreviewPanel is not null && ready is null) ClaimButton.Show("see".Localize(), null, isEnabled: true, isGold: false);
        else if (_pack is { } pack) ClaimButton.Show(pack, isEnabled: true, isGold: true);
        else ClaimButton.Show("claim".Localize(), null, isEnabled: true, isGold: ready is not null);
    }

    protected override void OnCreated() => ClaimButton.Clicked.Add(_ =>
    {
        // A press does nothing when the event has no active context or its progress is missing.
        if (_liveEvent is not { ActiveContext: { } context, Progress: { } progress }) return;
        if (PreviewPanel is { } panel && !RewardClaim.IsClaimed(progress)) MainMenuCanvas.Open(panel);
        else if (RewardClaim.ReadySteps(progress, context).FirstOrDefault() is { } ready) LiveEventRequests.Claim(_liveEvent, RewardClaim, ready);
        else if (PreviewPanel is null && _pack is { } pack) ShopHandler.Buy(_liveEvent.Shop!, pack);
        else Toasts.Show(TooEarlyKey.Localize());
    });
}
