using System.Collections.Concurrent;

namespace Eightfold.Engine.Synthesis;

/// <summary>One cycle of a waveform, with fewer harmonics for each higher octave to avoid aliasing.</summary>
internal sealed class WaveTable
{
    private const int Size = 2048;
    private const int MaxHarmonics = 512;
    private const int LevelCount = 10;

    private static readonly float[] Sine = [.. Enumerable.Range(0, Size).Select(i => MathF.Sin(i * 2 * MathF.PI / Size))];
    private static readonly ConcurrentDictionary<Wave, WaveTable> Shared = new();

    /// <summary>Tables of the same waveform. Each has twice as many harmonics as the previous one.</summary>
    private readonly float[][] _levels = new float[LevelCount][];

    /// <param name="amplitudeOf">Amplitude of each harmonic, counted from 1.</param>
    public WaveTable(Func<int, float> amplitudeOf)
    {
        // Two samples of the next cycle follow, as reading interpolates from any phase up to 1.
        var wave = new float[Size + 2];
        var harmonic = 1;
        for (var level = 0; level < LevelCount; level++)
        {
            for (; harmonic <= 1 << level; harmonic++)
            {
                var amplitude = amplitudeOf(harmonic);
                if (amplitude == 0) continue;
                for (var i = 0; i < Size; i++) wave[i] += amplitude * Sine[i * harmonic % Size];
            }
            (wave[Size], wave[Size + 1]) = (wave[0], wave[1]);
            _levels[level] = [.. wave];
        }
        var peak = wave.Max(MathF.Abs);
        if (peak == 0) return;
        foreach (var level in _levels)
            for (var i = 0; i < level.Length; i++) level[i] /= peak;
    }

    public static WaveTable Of(Wave wave) => Shared.GetOrAdd(wave, static wave => new WaveTable(wave switch
    {
        Wave.Triangle => n => n % 2 == 0 ? 0 : (n % 4 == 1 ? 1f : -1f) / (n * n),
        Wave.Saw => n => 1f / n,
        Wave.Square => n => n % 2 == 0 ? 0 : 1f / n,
        _ => n => n == 1 ? 1 : 0,
    }));

    /// <summary>Returns the table with the most harmonics that don't alias at a frequency, which is given in cycles per sample.</summary>
    public float[] GetTable(float cyclesPerSample)
    {
        var harmonics = Math.Clamp(0.45f / Math.Max(cyclesPerSample, 1e-6f), 1, MaxHarmonics);
        return _levels[(int)MathF.Log2(harmonics)];
    }

    /// <param name="phase">Phase in cycles, 0 to 1. A phase just below 0 becomes exactly 1 when it's rounded.</param>
    public static float Read(float[] table, float phase)
    {
        var position = phase * Size;
        var index = (int)position;
        var current = table[index];
        return current + (table[index + 1] - current) * (position - index);
    }
}
