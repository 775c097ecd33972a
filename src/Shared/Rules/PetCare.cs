namespace Eightfold;

/// <summary>Assigns pets to heroes, hatches eggs and sells pets, within the limits of the pet inventory.</summary>
public static class PetCare
{
    public const int MaxEggs = 10, MaxSoldPets = 20;

    /// <summary>Finds a pet by its unique id, in the inventory or with a hero.</summary>
    public static Pet? FindPet(this IAccount account, int uid) => account.Pets.UnassignedPets.Find(pet => pet.UId == uid) ?? account.Heroes.GetPet(uid);

    public static int Capacity(this PlayerPets pets, RuleBook rules) => rules.Get(AssetPaths.PetBagSlots).GetCapacity(pets.ExpansionCount);

    /// <summary>Whether the pet inventory is full. Pets that follow a hero take no space.</summary>
    public static bool IsFull(this PlayerPets pets, RuleBook rules) => pets.UnassignedPets.Count >= pets.Capacity(rules);

    /// <summary>Buys more space, at a rising price.</summary>
    public static AccountChange Enlarge(IAccount account, RuleBook rules)
    {
        var (pets, slots) = (account.Pets, rules.Get(AssetPaths.PetBagSlots));
        return pets.Capacity(rules) < slots.GetCapacity(pets.ExpansionCount + 1)
            ? new AccountChange([slots.GetCost(pets.ExpansionCount)], () => pets.ExpansionCount++)
            : LogicCode.ITEM_INVENTORY_MAX_LEVEL;
    }

    /// <summary>Assigns a pet to a hero. The previous pet returns to the inventory.</summary>
    public static AccountChange AssignToHero(IAccount account, int heroId, int uid)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        if (account.Pets.UnassignedPets.Find(pet => pet.UId == uid) is not { } chosen) return LogicCode.ITEM_NOT_FOUND;
        return new AccountChange([], () =>
        {
            account.Pets.UnassignedPets.Remove(chosen);
            account.Pets.UnassignedPets.AddRange(hero.RemovePets());
            hero.AddPet(chosen);
        });
    }

    public static AccountChange RemoveFromHero(IAccount account, int heroId, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        return hero.Pets.Count > 0 && account.Pets.IsFull(rules)
            ? LogicCode.ITEM_FULL_SLOT
            : new AccountChange([], () => account.Pets.UnassignedPets.AddRange(hero.RemovePets()));
    }

    /// <summary>
    /// Removes the hatched eggs from the inventory. The server draws the pets. A single free slot is enough for any
    /// number of eggs.
    /// </summary>
    public static AccountChange Hatch(IAccount account, int eggId, int count, RuleBook rules)
    {
        if (count is < 1 or > MaxEggs || rules.Find(ResourceType.PetEgg, eggId) is null) return LogicCode.INVALID_INPUT_DATA;
        if (account.Pets.PetEggs.GetValueOrDefault(eggId) < count) return LogicCode.NOT_ENOUGH_RESOURCES;
        return account.Pets.IsFull(rules) ? LogicCode.ITEM_FULL_SLOT : new AccountChange([], () => account.Pets.Change(ResourceType.PetEgg, eggId, -count));
    }

    /// <summary>Sells all of these pets, or none. Pets that follow a hero can't be sold.</summary>
    public static AccountChange Sell(IAccount account, IReadOnlyCollection<int> uids)
    {
        if (uids.Count is < 1 or > MaxSoldPets) return LogicCode.INVALID_INPUT_DATA;
        var sold = account.Pets.UnassignedPets.FindAll(pet => uids.Contains(pet.UId));
        return sold.Count == uids.Count ? new AccountChange([], () => account.Pets.UnassignedPets.RemoveAll(sold.Contains)) : LogicCode.ITEM_NOT_FOUND;
    }

    public static Resource PriceOf(Pet pet, RuleBook rules) => rules.Get(AssetPaths.PetSalePrices).GetSellPrice(rules.RarityOf(pet), pet.Level);

    public static RarityType RarityOf(this RuleBook rules, Pet pet) => rules.Find(ResourceType.Pet, pet.PetId)?.Rarity ?? RarityType.None;
}
