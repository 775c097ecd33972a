namespace Eightfold;

/// <summary>Who buys, and by which rules: client and server ask the same questions about their record of him.</summary>
/// <param name="Events">What runs when: some packs are there only with their event.</param>
public readonly record struct Buyer(IAccount Account, RuleBook Rules, PlayerEventTimes Events)
{
    /// <summary>What only his own game knows of him; null on the server.</summary>
    public IBuyersGame? Game { get; init; }

    public PlayerBasicInfo Info => Account.Info;

    public PlayerShop Shop => Account.Get<PlayerShop>();

    public PlayerLifetimePack Lifetime => Account.Get<PlayerLifetimePack>();

    public bool IsBagFull => Account.Bag.Room(Rules) == 0;

    /// <summary>Whether all gear among it finds a place in his bag, also what is still wrapped.</summary>
    public bool HasRoomFor(IEnumerable<Resource> things)
    {
        var (rules, server) = (Rules, Info.Server);
        return things.Where(IsGear).Sum(thing => thing.Value) <= Account.Bag.Room(rules);

        bool IsGear(Resource thing) => thing.Type == TypeResources.Equipment
            || (thing.Type == TypeResources.RandomItem && rules.Get(Loaders.ItemRatePacks, server)[rules.Find(thing.Type, thing.Id)!.Pack]!.HoldsGear);
    }

    /// <summary>The server, which opens features, needn't ask.</summary>
    public bool IsOpen(PurchasePack pack) =>
        Game is null || pack.Feature is not { } feature || Game.IsOpen(feature);

    /// <summary>Nobody needs a second one.</summary>
    public bool Has(Resource thing) => thing.Type switch
    {
        TypeResources.Hero => Account.Heroes.IsUnlock(thing.Id),
        TypeResources.Costume => Account.Bag.ListCostume.Contains(thing.Id),
        _ => false,
    };
}

/// <summary>The server sells any of several offers, in features that it opens itself: it needn't ask.</summary>
public interface IBuyersGame
{
    /// <summary>Which of several variants is tried on him.</summary>
    int VariantOf(RemoteConfigParam trial);

    bool IsOpen(FeatureType feature);
}
