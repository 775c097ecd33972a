/*
 * Checks a request to feed a pet and answers with a refusal code, or with a price and an action
 * that changes the account only when it runs. The pet that eats may follow a hero, but pets used
 * as food come only from the unassigned ones. The price per item depends on the pet that eats, the
 * experience on what it is fed.
 */
namespace Eightfold;

/// <summary>Levels up pets by feeding them food and other pets.</summary>
public static class PetFeeding
{
    public const int MaxFood = 20;

    public static AccountChange Feed(IAccount account, PetUpgradeMessage message, RuleBook rules)
    {
        if (account.FindPet(message.PetUId) is not { } pet || message.ConsumedPetUIds.Contains(message.PetUId)) return LogicCode.ITEM_NOT_FOUND;
        var fedPets = account.Pets.UnassignedPets.FindAll(fedPet => message.ConsumedPetUIds.Contains(fedPet.UId));
        // An id that is unknown or belongs to a pet with a hero leaves fewer pets than asked for.
        // Amounts below 1 are refused, since subtracting a negative one would add food.
        if (fedPets.Count != message.ConsumedPetUIds.Count
            || message.FoodCounts.Any(food => food.Value < 1 || account.Pets.PetFood.GetValueOrDefault(food.Key) < food.Value))
            return LogicCode.ITEM_NOT_FOUND;
        // Summed as long, because a sum of ints throws on overflow.
        var count = fedPets.Count + message.FoodCounts.Values.Sum(amount => (long)amount);
        if (count is < 1 or > MaxFood) return LogicCode.INVALID_INPUT_DATA;
        if (!CanLevelUp(pet, rules)) return LogicCode.ITEM_LEVEL_LIMIT_REACHED;
        var cost = CostOf(pet, rules);
        return new AccountChange([cost with { Value = cost.Value * count }], () =>
        {
            // Exp is a running total, not the progress within a level as with gear, so it must
            // grow before the level is looked up from it.
            pet.Exp += fedPets.Sum(fedPet => GetExpGain(fedPet, rules))
                + message.FoodCounts.Sum(food => food.Value * GetExpGain(new Resource(ResourceType.FoodPet, food.Key, 1), rules));
            pet.Level = LevelsOf(pet, rules).GetLevel(pet.Exp);
            account.Pets.UnassignedPets.RemoveAll(fedPets.Contains);
            foreach (var (food, amount) in message.FoodCounts) account.Pets.Change(ResourceType.FoodPet, food, -amount);
        });
    }

    public static bool CanLevelUp(Pet pet, RuleBook rules) => pet.Level < LevelsOf(pet, rules).MaxLevel;

    /// <summary>Price per item or pet that is fed to this pet.</summary>
    public static Money CostOf(Pet pet, RuleBook rules) => rules.Get(AssetPaths.PetFeedingCosts).GetCost(rules.RarityOf(pet))!.Cost;

    /// <summary>Experience that an item or pet gives when fed to a pet. A fed pet's own experience is lost.</summary>
    public static int GetExpGain(IInventoryEntry food, RuleBook rules) => food is Pet pet
        ? rules.Get(AssetPaths.PetFeedingCosts).GetCost(rules.RarityOf(pet))?.ExpAsFood ?? 0
        : rules.Find(food.GetResourceType(), food.GetId())?.Exp ?? 0;

    public static PetLevelTable LevelsOf(Pet pet, RuleBook rules) => rules.Get(AssetPaths.PetLevels, pet.PetId);
}
