using System.Numerics;

namespace Eightfold.Engine;

public enum ShakeStrength : byte { Normal, Strong, VeryStrong, Weak, VeryWeak }

/// <summary>Decaying camera shake. A new shake is ignored while the current one is stronger.</summary>
internal sealed class CameraShake
{
    /// <summary>Amplitude in world units, rotation in degrees and duration in seconds, indexed by <see cref="ShakeStrength"/>.</summary>
    private static readonly (float Amplitude, float Rotation, float Seconds)[] Presets =
    [
        (0.16f, 0.35f, 0.35f), (0.26f, 0.6f, 0.45f), (0.45f, 1.1f, 0.65f), (0.09f, 0.15f, 0.25f), (0.045f, 0, 0.18f),
    ];

    private (float Amplitude, float Rotation, float Seconds) _preset;
    private float _age = 1;
    private float _waveTime;

    public Vector2 Offset { get; private set; }

    /// <summary>In degrees.</summary>
    public float Rotation { get; private set; }

    public void Start(ShakeStrength strength)
    {
        var preset = Presets[(int)strength];
        if (RemainingFraction * _preset.Amplitude > preset.Amplitude) return;
        (_preset, _age) = (preset, 0);
    }

    public void Advance(float seconds)
    {
        if (RemainingFraction <= 0)
        {
            (Offset, Rotation) = (Vector2.Zero, 0);
            return;
        }
        _age += seconds;
        _waveTime += seconds;
        // The shake fades out quadratically. Each direction combines two waves of different frequencies, so that the movement looks irregular.
        var strength = RemainingFraction * RemainingFraction;
        Offset = new Vector2(Wave(61, 37), Wave(53, 71)) * (strength * _preset.Amplitude);
        Rotation = Wave(43, 29) * strength * _preset.Rotation;
    }

    private float RemainingFraction => _preset.Seconds <= 0 ? 0 : Math.Max(0, 1 - _age / _preset.Seconds);

    private float Wave(float firstFrequency, float secondFrequency) =>
        MathF.Sin(_waveTime * firstFrequency) * 0.6f + MathF.Sin(_waveTime * secondFrequency + 1.3f) * 0.4f;
}
