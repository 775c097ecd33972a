namespace Eightfold;

/// <summary>Level growth of survival's enemies, and the range of waves that repeats after the last one.</summary>
public sealed class SurvivalWaveRules : SheetAsset<SurvivalWaveRules>
{
    /// <summary>Number of waves between two increases of the enemies' level; 0 for no increase.</summary>
    public int LevelUpInterval { get; private set; }

    /// <summary>Number of levels gained each time.</summary>
    public int LevelUpAmount { get; private set; }

    /// <summary>Index of the first wave that repeats, starting at 0.</summary>
    public int FirstRepeatedWaveIndex { get; private set; }

    /// <summary>Index of the last wave that repeats, starting at 0.</summary>
    public int LastRepeatedWaveIndex { get; private set; }

    /// <summary>Returns the number of levels by which enemies of a wave exceed those in the table.</summary>
    public int GetAddedLevels(int wave) => LevelUpInterval > 0 ? LevelUpAmount * (wave / LevelUpInterval) : 0;

    protected override void LoadData(List<SheetRow> rows) => (LevelUpInterval, LevelUpAmount, FirstRepeatedWaveIndex, LastRepeatedWaveIndex) =
        (rows[0].Int("wave_count_up_level"), rows[0].Int("level_up_count"), rows[0].Int("start_wave_loop"), rows[0].Int("end_wave_loop"));
}

/// <summary>Score factors of enemies, multiplied by the number of the wave.</summary>
public sealed class SurvivalScoreFactors : SheetAsset<SurvivalScoreFactors>
{
    private readonly Dictionary<int, float> _factors = [];

    /// <summary>Returns the factor of an enemy; 0 if it isn't listed.</summary>
    public float GetEnemyFactor(int enemyId) => _factors.GetValueOrDefault(enemyId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _factors.TryAdd(row.Int("id_enemy"), row.Float("factor"));
    }
}
