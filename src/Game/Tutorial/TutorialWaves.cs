namespace Eightfold;

/// <summary>
/// Waves of the tutorial battle. After the last one, the waves from <see cref="FirstRepeatedWave"/> on repeat
/// until the battle may end.
/// </summary>
public sealed class TutorialWaves(List<List<EnemySpawn>> waves, Func<bool> canEnd)
{
    /// <summary>Index of the first wave that repeats.</summary>
    public const int FirstRepeatedWave = 6;

    /// <summary>Returns the enemies of a wave; null if the battle may end.</summary>
    public List<EnemySpawn>? GetWave(int index)
    {
        var repeatedCount = waves.Count - FirstRepeatedWave;
        if (index >= waves.Count && (repeatedCount <= 0 || canEnd())) return null;
        return waves[index < waves.Count ? index : FirstRepeatedWave + (index - FirstRepeatedWave) % repeatedCount];
    }
}
