namespace Eightfold;

/// <summary>What a pet is worth in a fight.</summary>
public static class PetHelper
{
    /// <summary>It strikes with a share of the strength of the hero whom it follows; the rest is its own.</summary>
    public static Dictionary<StatType, float> GetPetStats(int petId, int petLevel, PlayerHero hero)
    {
        var (row, heroStats) = (Loaders.PetDataAsset.Get(petId)!.GetPetDataLevel(petLevel), UnitStatsDisplay.GetHeroStat(hero));
        return Enum.GetValues<StatType>().ToDictionary(stat => stat, stat =>
            row.GetStat(stat) * (stat is StatType.PhysicalDamage or StatType.MagicalDamage ? heroStats.GetValueOrDefault(stat) : 1));
    }
}
