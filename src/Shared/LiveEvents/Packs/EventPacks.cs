namespace Eightfold;

/// <summary>Packs on sale during an event, the same in each run.</summary>
internal sealed record FixedEventPacks(GameEventType Event, Loader<PurchaseData> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(Buyer buyer) => buyer.Events.GetRun(Event, buyer.Rules.Now) is null ? [] : All(buyer.Rules);

    public override long? EndTimeOf(PurchasePack pack, Buyer buyer) => buyer.Events.GetRun(Event, buyer.Rules.Now)?.EndTime ?? 0;
}

/// <summary>Packs on sale during an event. Each run can have different ones.</summary>
internal sealed record EventPacks(GameEventType Event, Loader<EventData<PurchaseData>> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Collections.SelectMany(run => run.Content.Packs);

    public override IEnumerable<PurchasePack> OnSale(Buyer buyer) => buyer.Events.GetRun(Event, buyer.Rules.Now) is { } run
        ? buyer.Rules.Get(Table).GetEventCollection(run.DataId)?.Content.Packs ?? [] : [];

    public override long? EndTimeOf(PurchasePack pack, Buyer buyer) => buyer.Events.GetRun(Event, buyer.Rules.Now)?.EndTime ?? 0;
}
