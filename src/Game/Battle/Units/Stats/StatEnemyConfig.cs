namespace Eightfold;

/// <summary>Stats of an enemy type for each of its phases: base values, and the growth per level.</summary>
public sealed class StatEnemyConfig : IStatConfig
{
    private readonly List<(List<StatValue> Base, List<StatValue> Gain)> _states = [];

    public StatEnemyConfig(List<SheetRow> rows)
    {
        Endurance = new EnduranceData(
            rows[0].Bool("endurance_default"), rows[0].Float("endurance"), rows[Math.Min(1, rows.Count - 1)].Float("endurance"),
            rows[0].Float("time_endurance_rg"));
        foreach (var state in Sheet.Group(rows, "state"))
        {
            var (start, gain) = (state[0].Stats(), state.Count > 1 ? state[1].Stats() : []);
            if (gain.Count < start.Count) Log.Error($"{state[0].Position}: a state needs a second row with the stat gains per level");
            else _states.Add((start, gain));
        }
    }

    public EnduranceData Endurance { get; }

    public bool IsHaveData => _states.Count > 0;

    public IReadOnlyList<StatValue> GetStats(int level, int state, float rate)
    {
        if (state < 0 || state >= _states.Count) return [];
        var (start, gain) = _states[state];
        var stats = new StatValue[start.Count];
        for (var i = 0; i < stats.Length; i++)
            stats[i] = start[i] with { Value = start[i].Value + gain[i].Value * Math.Max(level - 1, 0) * rate };
        return stats;
    }
}

/// <param name="IsDefault">Whether normal enemies of this type have endurance too, not only elites.</param>
/// <param name="TimeRegen">Seconds for a full regeneration.</param>
public sealed record EnduranceData(bool IsDefault, float BaseValue, float GainValue, float TimeRegen)
{
    public float GetValue(int level) => BaseValue + GainValue * Math.Max(level - 1, 0);
}
