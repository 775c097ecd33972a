namespace Eightfold;

/// <summary>
/// Endless waves of a survival run. After the last wave of the map, a range of waves repeats. Enemies gain levels over
/// time, and keep those they gained in earlier repetitions.
/// </summary>
public sealed class SurvivalWaveSequence(StageSpawn map, SurvivalWaveRules rules)
{
    private readonly List<List<EnemySpawn>> _waves = map.Zones[0].Waves;
    private readonly int[] _addedLevels = new int[map.Zones[0].Waves.Count];
    private int _waveNumber;

    /// <summary>
    /// Returns the seconds until the next wave starts, even if enemies are left. The time shrinks from wave to wave,
    /// down to 10 seconds, so that every run ends.
    /// </summary>
    public static float TimeoutOf(int wave) => Math.Max(10, 20 - wave / 2f);

    /// <summary>Returns the enemies of the next wave.</summary>
    public List<EnemySpawn> NextWave()
    {
        var index = IndexOf(++_waveNumber);
        _addedLevels[index] += rules.GetAddedLevels(_waveNumber);
        return _waves[index].ConvertAll(enemy => enemy.WithAddedLevels(_addedLevels[index]));
    }

    /// <summary>Skips to a later wave; enemies have the level that they would have by then.</summary>
    public void SkipTo(int wave)
    {
        while (_waveNumber < wave - 1) NextWave();
    }

    /// <summary>Returns the total score of all waves up to this one, if every enemy is killed.</summary>
    public float GetScore(SurvivalScoreFactors factors, int wave) =>
        Enumerable.Range(1, wave).Sum(number => number * _waves[IndexOf(number)].Sum(enemy => factors.GetEnemyFactor(enemy.Id)));

    private int IndexOf(int wave)
    {
        var index = wave - 1;
        return index < _waves.Count ? index
            : rules.FirstRepeatedWaveIndex + (index - _waves.Count) % (rules.LastRepeatedWaveIndex - rules.FirstRepeatedWaveIndex + 1);
    }
}
