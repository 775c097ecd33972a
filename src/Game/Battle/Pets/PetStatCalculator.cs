namespace Eightfold;

/// <summary>Calculates the battle stats of pets.</summary>
public static class PetStatCalculator
{
    /// <summary>Returns the stats of a pet. Its physical and magical damage depend on the hero's; all other stats depend only on the pet.</summary>
    public static Dictionary<StatType, float> GetPetStats(int petId, int petLevel, PlayerHero hero)
    {
        var (row, heroStats) = (AssetPaths.PetLevels.Get(petId)!.GetLevelStats(petLevel), HeroStatCalculator.GetStats(hero));
        return Enum.GetValues<StatType>().ToDictionary(stat => stat, stat =>
            row.GetStat(stat) * (stat is StatType.PhysicalDamage or StatType.MagicalDamage ? heroStats.GetValueOrDefault(stat) : 1));
    }
}
