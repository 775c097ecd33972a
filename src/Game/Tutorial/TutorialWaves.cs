namespace Eightfold;

/// <summary>
/// Waves of the tutorial battle. After the last one, the waves from <see cref="FirstRepeatedWave"/> on repeat
/// until the battle may end.
/// </summary>
/// <param name="waveStarting">Called with the index of each wave before it spawns.</param>
public sealed class TutorialWaves(List<List<EnemySpawn>> waves, Func<bool> canEnd, Action<int> waveStarting)
{
    /// <summary>Index of the first wave that repeats.</summary>
    public const int FirstRepeatedWave = 6;

    /// <summary>Returns the enemies of a wave; null if the battle may end.</summary>
    public List<EnemySpawn>? GetWave(int index)
    {
        var repeatedCount = waves.Count - FirstRepeatedWave;
        if (index >= waves.Count && (repeatedCount <= 0 || canEnd())) return null;
        waveStarting(index);
        return waves[index < waves.Count ? index : FirstRepeatedWave + (index - FirstRepeatedWave) % repeatedCount];
    }
}
