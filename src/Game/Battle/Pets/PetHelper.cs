namespace Eightfold;

/// <summary>Calculates the battle stats of pets.</summary>
public static class PetHelper
{
    /// <summary>The pet's physical and magical damage are fractions of its hero's. All other stats are the pet's own.</summary>
    public static Dictionary<StatType, float> GetPetStats(int petId, int petLevel, PlayerHero hero)
    {
        var (row, heroStats) = (Loaders.PetDataAsset.Get(petId)!.GetPetDataLevel(petLevel), UnitStatsDisplay.GetHeroStat(hero));
        return Enum.GetValues<StatType>().ToDictionary(stat => stat, stat =>
            row.GetStat(stat) * (stat is StatType.PhysicalDamage or StatType.MagicalDamage ? heroStats.GetValueOrDefault(stat) : 1));
    }
}
