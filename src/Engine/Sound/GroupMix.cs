using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>What all sounds of a group go through: the player's volume, and the dullness of slow motion.</summary>
/// <param name="slowCutoff">In Hz, what is left of the highs then.</param>
/// <param name="slowSpeed">How fast its sounds play then.</param>
internal sealed class GroupMix(float slowCutoff, float slowSpeed)
{
    private const float Open = 20000;

    /// <summary>Of the way to slow motion, in a piece of the mix: there after about 20 ms.</summary>
    private const float Glide = 0.6f;

    private StateFilter _leftFilter, _rightFilter;
    private float _gain = 1;
    private float _slowness;

    /// <summary>In decibels.</summary>
    public float Volume { get; set; }

    public float Speed => 1 + (slowSpeed - 1) * _slowness;

    /// <summary>Adds the group's sounds to the whole.</summary>
    public void Pass(ReadOnlySpan<float> from, Span<float> to, bool slowMotion)
    {
        _slowness += ((slowMotion ? 1 : 0) - _slowness) * Glide;
        if (_slowness > 0.001f) Dull(from, to);
        else Add(from, to);
    }

    private void Dull(ReadOnlySpan<float> from, Span<float> to)
    {
        var cutoff = Open * MathF.Pow(slowCutoff / Open, _slowness);
        _leftFilter.Tune(cutoff, 0.2f);
        _rightFilter.Tune(cutoff, 0.2f);
        Span<float> dull = stackalloc float[from.Length];
        for (var i = 0; i < from.Length; i += 2)
        {
            dull[i] = _leftFilter.Run(from[i], FilterKind.Low);
            dull[i + 1] = _rightFilter.Run(from[i + 1], FilterKind.Low);
        }
        Add(dull, to);
    }

    private void Add(ReadOnlySpan<float> from, Span<float> to)
    {
        var target = Decibels.ToGain(Volume);
        for (var i = 0; i < from.Length; i += 2)
        {
            _gain += (target - _gain) * Voice.Glide;
            to[i] += from[i] * _gain;
            to[i + 1] += from[i + 1] * _gain;
        }
    }
}
