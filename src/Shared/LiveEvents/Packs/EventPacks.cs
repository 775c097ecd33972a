/*
 * Decides which packs an event offers and until when, based on its active run at `Rules.Now`.
 * `FixedEventPacks` reads one list for all runs, while `EventPacks` finds the run's own list by
 * `DataId`.
 */
namespace Eightfold;

/// <summary>Packs on sale during an event, the same in each run.</summary>
internal sealed record FixedEventPacks(GameEventType Event, AssetPath<PackCollection> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) =>
        player.Events.GetActiveRun(Event, player.Rules.Now) is null ? [] : All(player.Rules);

    /// <summary>
    /// Gives 0, not null, when the event isn't running. The pack doesn't matter, since all packs
    /// end with the run.
    /// </summary>
    public override long? EndTimeOf(PurchasePack pack, PlayerContext player) => player.Events.GetActiveRun(Event, player.Rules.Now)?.EndTime ?? 0;
}

/// <summary>Packs on sale during an event. Each run can have different ones.</summary>
internal sealed record EventPacks(GameEventType Event, AssetPath<EventData<PackCollection>> Table) : PackTable
{
    /// <summary>
    /// Joins the packs of all runs, past and future included: collections of 3 and 4 packs give 7.
    /// </summary>
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Collections.SelectMany(run => run.Content.Packs);

    /// <summary>
    /// Empty both without an active run and when the table has no collection for the run's
    /// `DataId`. The table's order is kept, and `PiggyBank.NextPack` relies on it.
    /// </summary>
    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) => player.Events.GetActiveRun(Event, player.Rules.Now) is { } run
        ? player.Rules.Get(Table).GetEventCollection(run.DataId)?.Content.Packs ?? [] : [];

    public override long? EndTimeOf(PurchasePack pack, PlayerContext player) => player.Events.GetActiveRun(Event, player.Rules.Now)?.EndTime ?? 0;
}
