namespace Eightfold;

public static class StatFactory
{
    /// <summary>Creates a stat of the type that the id requires. Health and endurance have types of their own.</summary>
    public static BaseStat CreateStat(int statId) => (StatType)statId switch
    {
        StatType.Health => new HealthStat(),
        StatType.Endurance => new EnduranceStat(),
        _ => new BaseStat(statId),
    };
}
