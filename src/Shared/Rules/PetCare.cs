namespace Eightfold;

/// <summary>Whom pets follow, how many there is room for, what comes out of eggs and what pets are sold for.</summary>
public static class PetCare
{
    public const int MostEggs = 10, MostSold = 20;

    /// <summary>By its own number, at home or with a hero.</summary>
    public static Pet? FindPet(this IAccount account, int uid) => account.Pets.AllPets.Find(pet => pet.UId == uid) ?? account.Heroes.GetPet(uid);

    public static int Capacity(this PlayerPets pets, RuleBook rules) => rules.Get(Loaders.PetInventorySlotData).GetCapacity(pets.Level);

    /// <summary>Who follows a hero takes no room.</summary>
    public static bool IsFull(this PlayerPets pets, RuleBook rules) => pets.AllPets.Count >= pets.Capacity(rules);

    /// <summary>Makes more room, for a price that rises.</summary>
    public static Deal Enlarge(IAccount account, RuleBook rules)
    {
        var (pets, room) = (account.Pets, rules.Get(Loaders.PetInventorySlotData));
        return pets.Capacity(rules) < room.GetCapacity(pets.Level + 1)
            ? new Deal([room.GetCost(pets.Level)], () => pets.Level++)
            : LogicCode.ITEM_INVENTORY_MAX_LEVEL;
    }

    /// <summary>A hero has one pet: who followed him until now goes home.</summary>
    public static Deal Give(IAccount account, int heroId, int uid)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        if (account.Pets.AllPets.Find(pet => pet.UId == uid) is not { } chosen) return LogicCode.ITEM_NOT_FOUND;
        return new Deal([], () =>
        {
            account.Pets.AllPets.Remove(chosen);
            account.Pets.AllPets.AddRange(hero.ConsumePet());
            hero.AddPet(chosen);
        });
    }

    public static Deal TakeHome(IAccount account, int heroId, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        return hero.Pets.Count > 0 && account.Pets.IsFull(rules)
            ? LogicCode.ITEM_FULL_SLOT
            : new Deal([], () => account.Pets.AllPets.AddRange(hero.ConsumePet()));
    }

    /// <summary>Uses the eggs up; who hatches is left to chance. With a place left, as many may come as there are eggs.</summary>
    public static Deal Hatch(IAccount account, int egg, int count, RuleBook rules)
    {
        if (count is < 1 or > MostEggs || rules.Find(TypeResources.PetEgg, egg) is null) return LogicCode.INVALID_INPUT_DATA;
        if (account.Pets.PetEggs.GetValueOrDefault(egg) < count) return LogicCode.NOT_ENOUGH_RESOURCES;
        return account.Pets.IsFull(rules) ? LogicCode.ITEM_FULL_SLOT : new Deal([], () => account.Pets.Change(TypeResources.PetEgg, egg, -count));
    }

    /// <summary>All of them, or nothing. Who follows a hero isn't sold.</summary>
    public static Deal Sell(IAccount account, IReadOnlyCollection<int> uids)
    {
        if (uids.Count is < 1 or > MostSold) return LogicCode.INVALID_INPUT_DATA;
        var sold = account.Pets.AllPets.FindAll(pet => uids.Contains(pet.UId));
        return sold.Count == uids.Count ? new Deal([], () => account.Pets.AllPets.RemoveAll(sold.Contains)) : LogicCode.ITEM_NOT_FOUND;
    }

    public static Resource PriceOf(Pet pet, RuleBook rules) => rules.Get(Loaders.PetSellDataAsset).GetSellPrice(rules.RarityOf(pet), pet.Level);

    public static RarityType RarityOf(this RuleBook rules, Pet pet) => rules.Find(TypeResources.Pet, pet.PetId)?.Rarity ?? RarityType.None;
}
