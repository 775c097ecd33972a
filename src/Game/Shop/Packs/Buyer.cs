namespace Eightfold;

/// <summary>Who buys, and by which rules: client and server ask the same questions about their record of him.</summary>
public readonly record struct Buyer(IAccount Account, RuleBook Rules)
{
    /// <summary>The player of this client.</summary>
    public static Buyer Player => new(DataAccountPlayer.Own, DataAccountPlayer.Rules);

    public PlayerBasicInfo Info => Account.Info;

    public PlayerShop Shop => Account.Get<PlayerShop>();

    public PlayerLifetimePack Lifetime => Account.Get<PlayerLifetimePack>();

    public bool IsBagFull => Account.Bag.Room(Rules) == 0;

    /// <summary>Nobody needs a second one.</summary>
    public bool Has(Resource thing) => thing.Type switch
    {
        TypeResources.Hero => Account.Heroes.IsUnlock(thing.Id),
        TypeResources.Costume => Account.Bag.ListCostume.Contains(thing.Id),
        _ => false,
    };
}
