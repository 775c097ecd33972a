namespace Eightfold;

/// <summary>What an account gains and gives away, whatever kind of thing it is.</summary>
public static class Holdings
{
    private const int GemsForCostume = 1000;

    /// <summary>A piece of gear by its own number, in the bag or worn.</summary>
    public static PlayerEquipment? FindPiece(this IAccount account, int uid) => account.Pieces().FirstOrDefault(piece => piece.UId == uid);

    /// <summary>All gear, in the bag or worn.</summary>
    public static IEnumerable<PlayerEquipment> Pieces(this IAccount account) =>
        account.Bag.Equipments.Concat(account.Heroes.Heroes.SelectMany(hero => hero.Equipment.Values));

    public static bool HasAvatar(this IAccount account, int id, RuleBook rules) =>
        rules.Find(TypeResources.Avatar, id) is { } portrait && (portrait.IsDefault || account.Info.AvatarOwned.Contains(id));

    /// <summary>What somebody gets who is promised this: whoever has a costume already gets gems for it.</summary>
    public static Resource Promise(this IAccount account, Resource thing) =>
        thing.Type == TypeResources.Costume && account.Bag.ListCostume.Contains(thing.Id)
            ? new Resource(TypeResources.Money, (int)MoneyType.Gem, GemsForCostume)
            : thing;

    /// <summary>What of a reward is known by its own number.</summary>
    public static void AddThings(this IAccount account, FullReward reward)
    {
        account.Bag.Equipments.AddRange(reward.Items);
        AddNew(account.Bag.ItemMapExpeditions, reward.PlayerItemMaps);
        AddNew(account.Pets.AllPets, reward.Pets);
    }

    public static void Add(this IAccount account, Resource resource, RuleBook rules)
    {
        switch (resource.Type)
        {
            case TypeResources.Money:
                account.Info.Earn((MoneyType)resource.Id, resource.Value, rules);
                break;
            case TypeResources.Avatar:
                if (!account.Info.AvatarOwned.Contains(resource.Id)) account.Info.AvatarOwned.Add(resource.Id);
                break;
            case TypeResources.Hero:
                if (!account.Heroes.IsUnlock(resource.Id)) account.Heroes.Join(resource.Id, rules);
                break;
            case TypeResources.HeroExp:
                account.Heroes.WhoLearns(resource)?.Learn(resource.Value, account.Info.Server, rules);
                break;
            default:
                account.Change(resource.Type, resource.Id, resource.Value);
                break;
        }
    }

    /// <summary>Takes it without asking whether it is there.</summary>
    public static void Take(this IAccount account, Resource resource)
    {
        if (resource.Type == TypeResources.Money) account.Info.Money[(MoneyType)resource.Id] = account.Info.GetMoney((MoneyType)resource.Id) - resource.Value;
        else if (resource.Type == TypeResources.Hero) account.Heroes.SubHero(resource.Id);
        else account.Change(resource.Type, resource.Id, -resource.Value);
    }

    private static void Change(this IAccount account, TypeResources type, int id, long change)
    {
        if (type is TypeResources.PetEgg or TypeResources.FoodPet) account.Pets.Change(type, id, change);
        else account.Bag.Change(type, id, change);
    }

    /// <summary>What is known by its own number is there once.</summary>
    private static void AddNew<T>(List<T> held, List<T> gained) where T : IHasUId =>
        held.AddRange(gained.Where(thing => !held.Exists(known => known.GetUId() == thing.GetUId())).ToList());
}
