namespace Eightfold;

/// <summary>Where the packs of a family stand.</summary>
public abstract record PackTable
{
    /// <summary>All that there are. What was paid is delivered, also when it isn't sold any more.</summary>
    public abstract IEnumerable<PurchasePack> All(RuleBook rules);

    /// <summary>Those that are sold now, in the order in which they are shown.</summary>
    public abstract IEnumerable<PurchasePack> Sold(Buyer buyer);

    /// <summary>When it is over for him; null for what stays.</summary>
    public virtual long? EndOf(PurchasePack pack, Buyer buyer) => null;

    public static implicit operator PackTable(Loader<PurchaseData> table) => new ShopPacks(table);
}

/// <summary>The same at all times.</summary>
internal sealed record ShopPacks(Loader<PurchaseData> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => All(buyer.Rules);
}

/// <summary>Offered to each player at a time of his own, and not for long.</summary>
/// <param name="Start">When the pack's offer began for him; 0 when it didn't.</param>
internal sealed record OfferPacks(Loader<PurchaseData> Table, Func<PurchasePack, Buyer, long> Start) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => All(buyer.Rules).Where(pack => buyer.Rules.Now < EndOf(pack, buyer));

    public override long? EndOf(PurchasePack pack, Buyer buyer) => Start(pack, buyer) + pack.Duration;
}

/// <summary>Sold while an event runs, the same in each run.</summary>
internal sealed record EventPack(GameEventType Event, Loader<PurchaseData> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now) is null ? [] : All(buyer.Rules);
}

/// <summary>Sold while an event runs; each run can have others.</summary>
internal sealed record EventPacks(GameEventType Event, Loader<EventData<PurchaseData>> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Collections.SelectMany(run => run.Content.Packs);

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => buyer.Events.Running(Event, buyer.Rules.Now) is { } run
        ? buyer.Rules.Get(Table).GetEventCollection(run.DataId)?.Content.Packs ?? [] : [];
}
