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
    private float _slowMotionAmount;

    /// <summary>In decibels.</summary>
    public float Volume { get; set; }

    public float Speed => 1 + (slowSpeed - 1) * _slowMotionAmount;

    /// <summary>Adds the group's sounds to the mix.</summary>
    public void Mix(ReadOnlySpan<float> input, Span<float> output, bool isSlowMotion)
    {
        _slowMotionAmount += ((isSlowMotion ? 1 : 0) - _slowMotionAmount) * SlowMotionRate;
        if (_slowMotionAmount > 0.001f) AddFiltered(input, output);
        else
        {
            AddTo(input, output);
            // Slow motion begins with the current sound. Silence would cause a click.
            _leftFilter.Reset(input[^2]);
            _rightFilter.Reset(input[^1]);
        }
    }

    private void AddFiltered(ReadOnlySpan<float> input, Span<float> output)
    {
        var cutoff = OpenCutoff * MathF.Pow(slowCutoff / OpenCutoff, _slowMotionAmount);
        _leftFilter.Tune(cutoff, 0.2f);
        _rightFilter.Tune(cutoff, 0.2f);
        Span<float> filtered = stackalloc float[input.Length];
        for (var i = 0; i < input.Length; i += 2)
        {
            filtered[i] = _leftFilter.Run(input[i], FilterKind.Low);
            filtered[i + 1] = _rightFilter.Run(input[i + 1], FilterKind.Low);
        }
        AddTo(filtered, output);
    }

    private void AddTo(ReadOnlySpan<float> input, Span<float> output)
    {
        var target = Decibels.ToGain(Volume);
        for (var i = 0; i < input.Length; i += 2)
        {
            _gain += (target - _gain) * Voice.GainSmoothing;
            output[i] += input[i] * _gain;
            output[i + 1] += input[i + 1] * _gain;
        }
    }
}
