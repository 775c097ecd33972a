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
/// <param name="IsMeant">Null for all of the table.</param>
internal sealed record ShopPacks(Loader<PurchaseData> Table, Func<PurchasePack, bool>? IsMeant = null) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => IsMeant is null ? rules.Get(Table).Packs : rules.Get(Table).Packs.Where(IsMeant);

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => All(buyer.Rules);
}

/// <summary>Offered to each player at a time of his own, and not for long.</summary>
/// <param name="Start">When the pack's offer began for him; 0 when it didn't.</param>
internal sealed record OfferPacks(Loader<PurchaseData> Table, Func<PurchasePack, Buyer, long> Start) : PackTable
{
    /// <summary>Which of them take part; null for all.</summary>
    public LineUp? LineUp { get; init; }

    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) =>
        (LineUp?.Of(All(buyer.Rules), buyer) ?? All(buyer.Rules)).Where(pack => buyer.Rules.Now < EndOf(pack, buyer) && buyer.IsOpen(pack));

    public override long? EndOf(PurchasePack pack, Buyer buyer) => Start(pack, buyer) + pack.Duration;
}

/// <summary>For players who can use them, as long as they like.</summary>
internal sealed record FittingPacks(Loader<PurchaseData> Table, LineUp LineUp, Func<PurchasePack, Buyer, bool> IsFor) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> Sold(Buyer buyer) => LineUp.Of(All(buyer.Rules), buyer).Where(pack => IsFor(pack, buyer) && buyer.IsOpen(pack));
}

/// <summary>The packs that take part in an offer, in their order. Several such lists are tried out: each player sees one.</summary>
/// <param name="Shown">The numbers of what this player sees.</param>
/// <param name="IdOf">What is meant by them: the packs themselves, or their groups.</param>
internal sealed record LineUp(Func<Buyer, IReadOnlyCollection<int>> Shown, Func<PurchasePack, int> IdOf)
{
    public LineUp(Loader<OfferVariant> table, Func<PurchasePack, int> idOf)
        : this(buyer => buyer.Rules.Get(table, buyer.Game!.VariantOf(table.Trial!.Value)).Ids, idOf) { }

    public IEnumerable<PurchasePack> Of(IEnumerable<PurchasePack> packs, Buyer buyer) =>
        buyer.Game is not null ? Shown(buyer).SelectMany(id => packs.Where(pack => IdOf(pack) == id)) : packs;
}
