namespace Eightfold;

/// <summary>Pets grow by what they are fed: food and other pets.</summary>
public static class PetFeeding
{
    public const int MostAtOnce = 20;

    public static Deal Feed(IAccount account, PetUpgradeMessage fed, RuleBook rules)
    {
        if (account.FindPet(fed.PetUId) is not { } pet || fed.ListPetUIds.Contains(fed.PetUId)) return LogicCode.ITEM_NOT_FOUND;
        var given = account.Pets.AllPets.FindAll(other => fed.ListPetUIds.Contains(other.UId));
        if (given.Count != fed.ListPetUIds.Count
            || fed.ListFoodPetIds.Any(food => food.Value < 1 || account.Pets.FoodPets.GetValueOrDefault(food.Key) < food.Value))
            return LogicCode.ITEM_NOT_FOUND;
        var count = given.Count + fed.ListFoodPetIds.Values.Sum(amount => (long)amount);
        if (count is < 1 or > MostAtOnce) return LogicCode.INVALID_INPUT_DATA;
        if (!CanGrow(pet, rules)) return LogicCode.ITEM_LEVEL_LIMIT_REACHED;
        var cost = CostOf(pet, rules);
        return new Deal([cost with { Value = cost.Value * count }], () =>
        {
            pet.Exp += given.Sum(other => Gain(other, rules))
                + fed.ListFoodPetIds.Sum(food => food.Value * Gain(new Resource(TypeResources.FoodPet, food.Key, 1), rules));
            pet.Level = LevelsOf(pet, rules).GetLevel(pet.Exp);
            account.Pets.AllPets.RemoveAll(given.Contains);
            foreach (var (food, amount) in fed.ListFoodPetIds) account.Pets.Change(TypeResources.FoodPet, food, -amount);
        });
    }

    public static bool CanGrow(Pet pet, RuleBook rules) => pet.Level < LevelsOf(pet, rules).MaxLevel;

    /// <summary>For each thing or pet that it is fed.</summary>
    public static Money CostOf(Pet pet, RuleBook rules) => rules.Get(Loaders.PetCostUpgradeDataAsset).GetPetCostUpgrade(rules.RarityOf(pet))!.Cost;

    /// <summary>What one thing adds. How much another pet had learnt is lost.</summary>
    public static int Gain(ICellViewInventoryData food, RuleBook rules) => food is Pet pet
        ? rules.Get(Loaders.PetCostUpgradeDataAsset).GetPetCostUpgrade(rules.RarityOf(pet))?.ExpProvide ?? 0
        : rules.Find(food.GetTypeResource(), food.GetId())?.Exp ?? 0;

    public static PetDataAsset LevelsOf(Pet pet, RuleBook rules) => rules.Get(Loaders.PetDataAsset, pet.PetId);
}
