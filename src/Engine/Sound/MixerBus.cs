using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>Mixer bus for all sounds of a group: applies the player's volume, and a low-pass filter during slow motion.</summary>
/// <param name="slowCutoff">Cutoff frequency of the low-pass filter in full slow motion, in Hz.</param>
/// <param name="slowSpeed">Playback speed in full slow motion.</param>
internal sealed class MixerBus(float slowCutoff, float slowSpeed)
{
    private const float OpenCutoff = 20000;

    /// <summary>Fraction of the remaining change to or from slow motion that is made per mixed block. The whole change takes about 20 ms.</summary>
    private const float SlowMotionRate = 0.6f;

    private StateVariableFilter _leftFilter, _rightFilter;
    private float _gain = 1;
    private float _slowMotion;

    /// <summary>In decibels.</summary>
    public float Volume { get; set; }

    public float Speed => 1 + (slowSpeed - 1) * _slowMotion;

    /// <summary>Adds the group's sounds to the mix.</summary>
    public void Mix(ReadOnlySpan<float> from, Span<float> to, bool slowMotion)
    {
        _slowMotion += ((slowMotion ? 1 : 0) - _slowMotion) * SlowMotionRate;
        if (_slowMotion > 0.001f) LowPass(from, to);
        else Add(from, to);
    }

    private void LowPass(ReadOnlySpan<float> from, Span<float> to)
    {
        var cutoff = OpenCutoff * MathF.Pow(slowCutoff / OpenCutoff, _slowMotion);
        _leftFilter.Tune(cutoff, 0.2f);
        _rightFilter.Tune(cutoff, 0.2f);
        Span<float> filtered = stackalloc float[from.Length];
        for (var i = 0; i < from.Length; i += 2)
        {
            filtered[i] = _leftFilter.Run(from[i], FilterKind.Low);
            filtered[i + 1] = _rightFilter.Run(from[i + 1], FilterKind.Low);
        }
        Add(filtered, to);
    }

    private void Add(ReadOnlySpan<float> from, Span<float> to)
    {
        var target = Decibels.ToGain(Volume);
        for (var i = 0; i < from.Length; i += 2)
        {
            _gain += (target - _gain) * Voice.GainSmoothing;
            to[i] += from[i] * _gain;
            to[i + 1] += from[i + 1] * _gain;
        }
    }
}
