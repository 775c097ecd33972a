namespace Eightfold;

/// <summary>Sold while an event runs, the same in each run.</summary>
internal sealed record EventPack(GameEventType Event, Loader<PurchaseData> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now) is null ? [] : All(buyer.Rules);

    public override long? EndOf(PurchasePack pack, Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now)?.EndTime ?? 0;
}

/// <summary>Sold while an event runs; each run can have others.</summary>
internal sealed record EventPacks(GameEventType Event, Loader<EventData<PurchaseData>> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Collections.SelectMany(run => run.Content.Packs);

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now) is { } run
        ? buyer.Rules.Get(Table).GetEventCollection(run.DataId)?.Content.Packs ?? [] : [];

    public override long? EndOf(PurchasePack pack, Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now)?.EndTime ?? 0;
}
