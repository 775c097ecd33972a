namespace Eightfold;

public static class StatFactory
{
    /// <summary>The kind of stat that an id needs: some have an amount that runs out.</summary>
    public static BaseStat CreateStat(int statId) => (StatType)statId switch
    {
        StatType.Health => new HealthStat(),
        StatType.Endurance => new EnduranceStat(),
        _ => new BaseStat(statId),
    };
}
