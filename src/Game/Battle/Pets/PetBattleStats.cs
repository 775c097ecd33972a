namespace Eightfold;

/// <summary>Stats of a pet in battle. It has no health, because nothing can hurt it.</summary>
public sealed class PetBattleStats
{
    public PetBattleStats(Pet pet, PlayerHero hero)
    {
        foreach (var (stat, value) in PetStatCalculator.GetPetStats(pet.PetId, pet.Level, hero)) StatCollection.InitStat(stat, value);
        // Adds the innate bonuses that the pet has unlocked with its level.
        foreach (var unlockedBonus in AssetPaths.PetBonusRanges.Get()!.GetUnlockedModifiers(pet.Bonuses, ItemRecords.Find(ResourceType.Pet, pet.PetId)!.Rarity,
            pet.Level))
            foreach (var stat in unlockedBonus.Stats)
                StatCollection.AddModifier(stat);
    }

    public StatCollection StatCollection { get; } = new();

    public float MoveSpeed => StatCollection.GetValue(StatType.MoveSpeed);
}
