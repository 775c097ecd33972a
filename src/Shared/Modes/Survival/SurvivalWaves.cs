namespace Eightfold;

/// <summary>How the enemies of survival grow, and which of their waves come again when all have been seen.</summary>
public sealed class SpawnEnemiesConfigSurvivalData : SheetAsset<SpawnEnemiesConfigSurvivalData>
{
    /// <summary>Waves until they grow; 0 if they never do.</summary>
    public int WaveCountUpLevel { get; private set; }

    /// <summary>By so many levels.</summary>
    public int LevelUpCount { get; private set; }

    /// <summary>The first and the last wave that come again, from 0 on.</summary>
    public int StartWaveLoop { get; private set; }

    /// <inheritdoc cref="StartWaveLoop"/>
    public int EndWaveLoop { get; private set; }

    /// <summary>By how many levels those of a wave are above what the map says.</summary>
    public int GetAddedLevel(int wave) => WaveCountUpLevel > 0 ? LevelUpCount * (wave / WaveCountUpLevel) : 0;

    protected override void LoadData(List<SheetRow> rows) => (WaveCountUpLevel, LevelUpCount, StartWaveLoop, EndWaveLoop) =
        (rows[0].Int("wave_count_up_level"), rows[0].Int("level_up_count"), rows[0].Int("start_wave_loop"), rows[0].Int("end_wave_loop"));
}

/// <summary>How much of a wave's number each enemy adds to the score.</summary>
public sealed class EnemiesFactorSurvivalData : SheetAsset<EnemiesFactorSurvivalData>
{
    private readonly Dictionary<int, float> _factors = [];

    /// <summary>Nothing for who isn't named.</summary>
    public float GetEnemyFactor(int idEnemy) => _factors.GetValueOrDefault(idEnemy);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _factors.TryAdd(row.Int("id_enemy"), row.Float("factor"));
    }
}
