namespace Eightfold;

/// <summary>Where the packs of a family stand.</summary>
public abstract record PackTable
{
    /// <summary>All that there are. What was paid is delivered, also when it isn't sold any more.</summary>
    public abstract IEnumerable<PurchasePack> All(RuleBook rules);

    /// <summary>Those that are sold now, in the order in which they are shown.</summary>
    public abstract IEnumerable<PurchasePack> Sold(Buyer buyer);

    public static implicit operator PackTable(Loader<PurchaseData> table) => new ShopPacks(table);
}

/// <summary>The same at all times.</summary>
internal sealed record ShopPacks(Loader<PurchaseData> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => All(buyer.Rules);
}

/// <summary>Sold while an event runs; each run can have others.</summary>
internal sealed record EventPacks(GameEventType Event, Loader<EventData<PurchaseData>> Table) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Collections.SelectMany(run => run.Content.Packs);

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => buyer.Events.GetEventTime(Event) is { } run && buyer.Rules.Now < run.EndTime
        ? buyer.Rules.Get(Table).GetEventCollection(run.DataId)?.Content.Packs ?? [] : [];
}
