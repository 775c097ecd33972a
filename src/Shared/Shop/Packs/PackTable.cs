namespace Eightfold;

/// <summary>Source of a family's packs.</summary>
public abstract record PackTable
{
    /// <summary>All packs, including those that aren't on sale any more: what was paid must still be delivered.</summary>
    public abstract IEnumerable<PurchasePack> All(RuleBook rules);

    /// <summary>Packs that are on sale now, in display order.</summary>
    public abstract IEnumerable<PurchasePack> OnSale(PlayerContext player);

    /// <summary>End of the sale for this player; null if it doesn't end.</summary>
    public virtual long? EndTimeOf(PurchasePack pack, PlayerContext player) => null;

    public static implicit operator PackTable(Loader<PurchaseData> table) => new PermanentPacks(table);
}

/// <summary>Packs that are always on sale.</summary>
/// <param name="Filter">Null for all packs of the table.</param>
internal sealed record PermanentPacks(Loader<PurchaseData> Table, Func<PurchasePack, bool>? Filter = null) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => Filter is null ? rules.Get(Table).Packs : rules.Get(Table).Packs.Where(Filter);

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) => All(player.Rules);
}

/// <summary>Packs that are on sale for a limited time, which starts individually for each player.</summary>
/// <param name="StartTimeOf">Start of the sale for this player; 0 if it hasn't started.</param>
internal sealed record PersonalOfferPacks(Loader<PurchaseData> Table, Func<PurchasePack, PlayerContext, long> StartTimeOf) : PackTable
{
    /// <summary>Packs that take part; null for all.</summary>
    public LineUp? LineUp { get; init; }

    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) =>
        (LineUp?.Of(All(player.Rules), player) ?? All(player.Rules)).Where(pack => player.Rules.Now < EndTimeOf(pack, player) && player.IsOpen(pack));

    public override long? EndTimeOf(PurchasePack pack, PlayerContext player) => StartTimeOf(pack, player) + pack.Duration;
}

/// <summary>Packs for players who meet a condition, without a time limit.</summary>
internal sealed record EligiblePacks(Loader<PurchaseData> Table, LineUp LineUp, Func<PurchasePack, PlayerContext, bool> IsEligible) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) =>
        LineUp.Of(All(player.Rules), player).Where(pack => IsEligible(pack, player) && player.IsOpen(pack));
}

/// <summary>Packs that take part in an offer, in display order. The lists are A/B tested: each player sees one of them.</summary>
/// <param name="ShownIds">Ids that this player sees.</param>
/// <param name="IdOf">Returns the id that they refer to: the pack's own, or that of its group.</param>
internal sealed record LineUp(Func<PlayerContext, IReadOnlyCollection<int>> ShownIds, Func<PurchasePack, int> IdOf)
{
    public LineUp(Loader<OfferVariant> table, Func<PurchasePack, int> idOf)
        : this(player => player.Rules.Get(table, player.Client!.VariantOf(table.AbTest!.Value)).Ids, idOf) { }

    public IEnumerable<PurchasePack> Of(IEnumerable<PurchasePack> packs, PlayerContext player) =>
        player.Client is not null ? ShownIds(player).SelectMany(id => packs.Where(pack => IdOf(pack) == id)) : packs;
}
