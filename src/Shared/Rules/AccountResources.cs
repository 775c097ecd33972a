namespace Eightfold;

/// <summary>Adds and removes resources of any type, and finds the items of an account.</summary>
public static class AccountResources
{
    private const int GemsPerDuplicateCostume = 1000;

    /// <summary>Finds a piece of gear by its unique id, in the bag or equipped.</summary>
    public static EquipmentPiece? FindGear(this IAccount account, int uid) => account.AllGear().FirstOrDefault(piece => piece.UId == uid);

    /// <summary>All gear, in the bag or equipped.</summary>
    public static IEnumerable<EquipmentPiece> AllGear(this IAccount account) =>
        account.Bag.Equipments.Concat(account.Heroes.Heroes.SelectMany(hero => hero.Equipment.Values));

    public static bool HasAvatar(this IAccount account, int id, RuleBook rules) =>
        rules.Find(ResourceType.Avatar, id) is { } avatar && (avatar.IsDefault || account.Info.OwnedAvatarIds.Contains(id));

    /// <summary>Converts a costume that the player already owns to gems. Returns any other resource unchanged.</summary>
    public static Resource ReplaceDuplicateCostume(this IAccount account, Resource resource) =>
        resource.Type == ResourceType.Costume && account.Bag.Costumes.Contains(resource.Id)
            ? CreateCostumeCompensation()
            : resource;

    /// <summary>Converts costumes that the player already owns to gems, and also the second copy of a new costume.</summary>
    public static List<Resource> ReplaceDuplicateCostumes(this IAccount account, IEnumerable<Resource> resources)
    {
        var ownedIds = account.Bag.Costumes.ToHashSet();
        return [.. resources.Select(resource => resource.Type == ResourceType.Costume && !ownedIds.Add(resource.Id) ? CreateCostumeCompensation() : resource)];
    }

    /// <summary>Adds the items with unique ids: equipment, pets and maps. The reward's other resources aren't added.</summary>
    public static void AddItems(this IAccount account, FullReward reward)
    {
        account.Bag.Equipments.AddRange(reward.Equipment);
        AddNew(account.Bag.ExpeditionMaps, reward.ExpeditionMaps);
        AddNew(account.Pets.UnassignedPets, reward.Pets);
    }

    public static void Add(this IAccount account, Resource resource, RuleBook rules)
    {
        switch (resource.Type)
        {
            case ResourceType.Money:
                account.Info.Earn((MoneyType)resource.Id, resource.Value, rules);
                break;
            case ResourceType.Avatar:
                if (!account.Info.OwnedAvatarIds.Contains(resource.Id)) account.Info.OwnedAvatarIds.Add(resource.Id);
                break;
            case ResourceType.Hero:
                if (!account.Heroes.IsUnlocked(resource.Id)) account.Heroes.AddNewHero(resource.Id, rules);
                break;
            case ResourceType.HeroExp:
                account.Heroes.FindExpRecipient(resource)?.GainExp(resource.Value, account.Info.ServerId, rules);
                break;
            default:
                account.Change(resource.Type, resource.Id, resource.Value);
                break;
        }
    }

    /// <summary>Removes a resource without checking that the account has it.</summary>
    public static void Remove(this IAccount account, Resource resource)
    {
        if (resource.Type == ResourceType.Money) account.Info.Money[(MoneyType)resource.Id] = account.Info.GetMoney((MoneyType)resource.Id) - resource.Value;
        else if (resource.Type == ResourceType.Hero) account.Heroes.RemoveHero(resource.Id);
        else account.Change(resource.Type, resource.Id, -resource.Value);
    }

    private static Resource CreateCostumeCompensation() => new(ResourceType.Money, (int)MoneyType.Gem, GemsPerDuplicateCostume);

    private static void Change(this IAccount account, ResourceType type, int id, long change)
    {
        if (type is ResourceType.PetEgg or ResourceType.FoodPet) account.Pets.Change(type, id, change);
        else account.Bag.Change(type, id, change);
    }

    /// <summary>Adds the items whose unique ids the account doesn't have yet.</summary>
    private static void AddNew<T>(List<T> owned, List<T> gained) where T : IHasUId =>
        owned.AddRange(gained.Where(resource => !owned.Exists(existing => existing.GetUId() == resource.GetUId())).ToList());
}
