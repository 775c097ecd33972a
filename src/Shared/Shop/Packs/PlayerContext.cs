namespace Eightfold;

/// <summary>A player's account with the current rules and events. Client and server run the same checks on it.</summary>
/// <param name="Events">Schedule of the live events. Some packs are only on sale during an event.</param>
public readonly record struct PlayerContext(IAccount Account, RuleBook Rules, PlayerEventTimes Events)
{
    /// <summary>Data that only the client has; null on the server.</summary>
    public IPlayerClient? Client { get; init; }

    public PlayerBasicInfo Info => Account.Info;

    public PlayerShop Shop => Account.Get<PlayerShop>();

    public PlayerLifetimePack LifetimePack => Account.Get<PlayerLifetimePack>();

    public bool IsBagFull => Account.Bag.FreeSlots(Rules) == 0;

    /// <summary>Whether the bag has room for all gear among the items, including gear in random items.</summary>
    public bool HasBagSpaceFor(IEnumerable<Resource> items)
    {
        var (rules, serverId) = (Rules, Info.ServerId);
        return items.Where(IsGear).Sum(item => item.Value) <= Account.Bag.FreeSlots(rules);

        bool IsGear(Resource item) => item.Type == ResourceType.Equipment
            || (item.Type == ResourceType.RandomItem && rules.Get(AssetPaths.LootTables, serverId)[rules.Find(item.Type, item.Id)!.LootTableId]!.HasEquipment);
    }

    /// <summary>
    /// Whether the feature that the pack requires is unlocked. Only the client checks this; on the server, the result
    /// is always true.
    /// </summary>
    public bool IsFeatureUnlockedFor(PurchasePack pack) =>
        Client is null || pack.RequiredFeature is not { } feature || Client.IsFeatureUnlocked(feature);

    /// <summary>Whether the player already owns a hero or costume. Always false for other items, which can be owned several times.</summary>
    public bool Owns(Resource item) => item.Type switch
    {
        ResourceType.Hero => Account.Heroes.IsUnlocked(item.Id),
        ResourceType.Costume => Account.Bag.Costumes.Contains(item.Id),
        _ => false,
    };
}

/// <summary>
/// Data that only the player's client has. The server doesn't check it: it accepts purchases of all variants of an
/// offer, and of packs whose feature is locked.
/// </summary>
public interface IPlayerClient
{
    /// <summary>Returns the variant that this player sees in an A/B test.</summary>
    int VariantOf(AbTest abTest);

    bool IsFeatureUnlocked(FeatureType feature);
}
