namespace Eightfold;

/// <summary>Who buys, and by which rules: client and server ask the same questions about their record of him.</summary>
/// <param name="Events">What runs when: some packs are there only with their event.</param>
public readonly record struct Buyer(IAccount Account, RuleBook Rules, PlayerEventTimes Events)
{
    /// <summary>The player of this client.</summary>
    public static Buyer Player => new(DataAccountPlayer.Own, DataAccountPlayer.Rules, DataAccountPlayer.PlayerEventTimes) { IsHere = true };

    /// <summary>Only his own device knows which of several offers is tried on him: the server sells him any of them.</summary>
    public bool IsHere { get; private init; }

    public PlayerBasicInfo Info => Account.Info;

    public PlayerShop Shop => Account.Get<PlayerShop>();

    public PlayerLifetimePack Lifetime => Account.Get<PlayerLifetimePack>();

    public bool IsBagFull => Account.Bag.Room(Rules) == 0;

    /// <summary>The server, which opens features, needn't ask.</summary>
    public bool IsOpen(PurchasePack pack) =>
        !IsHere || pack.Feature is not { } feature || DataAccountPlayer.ServerFeatureManager.GetStateFeature(feature)?.IsOpen() == true;

    /// <summary>Nobody needs a second one.</summary>
    public bool Has(Resource thing) => thing.Type switch
    {
        TypeResources.Hero => Account.Heroes.IsUnlock(thing.Id),
        TypeResources.Costume => Account.Bag.ListCostume.Contains(thing.Id),
        _ => false,
    };
}
