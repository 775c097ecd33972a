namespace Eightfold;

/// <summary>Stats of an enemy type for each of its phases: base values, and the growth per level.</summary>
public sealed class EnemyStatConfig : IStatConfig
{
    private readonly List<(List<StatValue> Base, List<StatValue> Gain)> _phases = [];

    public EnemyStatConfig(List<SheetRow> rows)
    {
        Endurance = new EnduranceData(
            rows[0].Bool("endurance_default"), rows[0].Float("endurance"), rows[Math.Min(1, rows.Count - 1)].Float("endurance"),
            rows[0].Float("time_endurance_rg"));
        foreach (var phase in Sheet.Group(rows, "state"))
        {
            var (start, gain) = (phase[0].Stats(), phase.Count > 1 ? phase[1].Stats() : []);
            if (gain.Count < start.Count) Log.Error($"{phase[0].Position}: a state needs a second row with the stat gains per level");
            else _phases.Add((start, gain));
        }
    }

    public EnduranceData Endurance { get; }

    public bool HasStats => _phases.Count > 0;

    public IReadOnlyList<StatValue> GetStats(int level, int phase, float growthFactor)
    {
        if (phase < 0 || phase >= _phases.Count) return [];
        var (start, gain) = _phases[phase];
        var stats = new StatValue[start.Count];
        for (var i = 0; i < stats.Length; i++)
            stats[i] = start[i] with { Value = start[i].Value + gain[i].Value * Math.Max(level - 1, 0) * growthFactor };
        return stats;
    }
}

/// <param name="AppliesToNormalEnemies">Whether normal enemies of this type have endurance too, not only elites.</param>
/// <param name="RegenSeconds">Seconds for a full regeneration.</param>
public sealed record EnduranceData(bool AppliesToNormalEnemies, float BaseValue, float GainPerLevel, float RegenSeconds)
{
    public float GetValue(int level) => BaseValue + GainPerLevel * Math.Max(level - 1, 0);
}
