namespace Eightfold;

/// <summary>Packs of a <see cref="PackFamily"/>, and when they are on sale.</summary>
public abstract record PackTable
{
    /// <summary>Returns all packs, including those that aren't on sale any more: a pack that was paid for must still be delivered.</summary>
    public abstract IEnumerable<PurchasePack> All(RuleBook rules);

    /// <summary>Returns the packs that are on sale now, in display order.</summary>
    public abstract IEnumerable<PurchasePack> OnSale(PlayerContext player);

    /// <summary>Returns the end of the sale for this player; null for no end.</summary>
    public virtual long? EndTimeOf(PurchasePack pack, PlayerContext player) => null;

    public static implicit operator PackTable(AssetPath<PackCollection> table) => new PermanentPacks(table);
}

/// <summary>Packs that are always on sale.</summary>
/// <param name="Filter">Null for all packs of the table.</param>
internal sealed record PermanentPacks(AssetPath<PackCollection> Table, Func<PurchasePack, bool>? Filter = null) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => Filter is null ? rules.Get(Table).Packs : rules.Get(Table).Packs.Where(Filter);

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) => All(player.Rules);
}

/// <summary>Packs that are on sale for a limited time, which starts individually for each player.</summary>
/// <param name="StartTimeOf">Returns the start of the sale for this player; 0 if it hasn't started.</param>
internal sealed record PersonalOfferPacks(AssetPath<PackCollection> Table, Func<PurchasePack, PlayerContext, long> StartTimeOf) : PackTable
{
    /// <summary>Selection and order of the packs on sale; null for all packs of the table.</summary>
    public LineUp? LineUp { get; init; }

    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) =>
        (LineUp?.Apply(All(player.Rules), player) ?? All(player.Rules)).Where(pack =>
            player.Rules.Now < EndTimeOf(pack, player) && player.IsFeatureUnlockedFor(pack));

    public override long? EndTimeOf(PurchasePack pack, PlayerContext player) => StartTimeOf(pack, player) + pack.Duration;
}

/// <summary>Packs for players who meet a condition, without a time limit.</summary>
internal sealed record EligiblePacks(AssetPath<PackCollection> Table, LineUp LineUp, Func<PurchasePack, PlayerContext, bool> IsEligible) : PackTable
{
    public override IEnumerable<PurchasePack> All(RuleBook rules) => rules.Get(Table).Packs;

    public override IEnumerable<PurchasePack> OnSale(PlayerContext player) =>
        LineUp.Apply(All(player.Rules), player).Where(pack => IsEligible(pack, player) && player.IsFeatureUnlockedFor(pack));
}

/// <summary>Selection and order of the packs in an offer. It can be A/B tested, so that players see different packs.</summary>
/// <param name="ShownIds">Returns the ids that are offered to this player, in display order.</param>
/// <param name="IdOf">Returns the id by which <paramref name="ShownIds"/> refers to a pack: the pack's own, or that of its group.</param>
internal sealed record LineUp(Func<PlayerContext, IReadOnlyCollection<int>> ShownIds, Func<PurchasePack, int> IdOf)
{
    public LineUp(AssetPath<OfferVariant> table, Func<PurchasePack, int> idOf)
        : this(player => player.Rules.Get(table, player.Client!.VariantOf(table.AbTest!.Value)).Ids, idOf) { }

    public IEnumerable<PurchasePack> Apply(IEnumerable<PurchasePack> packs, PlayerContext player) =>
        player.Client is not null ? ShownIds(player).SelectMany(id => packs.Where(pack => IdOf(pack) == id)) : packs;
}
