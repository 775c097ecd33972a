namespace Eightfold.Engine.Synthesis;

/// <summary>State-variable filter: low-pass, high-pass or band-pass. It stays stable while the cutoff changes.</summary>
internal struct StateVariableFilter
{
    private float _low, _band;
    private float _g, _k, _a;

    /// <param name="resonance">0 to 1.</param>
    public void Tune(float cutoff, float resonance)
    {
        _g = MathF.Tan(MathF.PI * Math.Clamp(cutoff, 20, Mixer.SampleRate * 0.45f) / Mixer.SampleRate);
        _k = 2 - 1.95f * Math.Clamp(resonance, 0, 1);
        _a = 1 / (1 + _g * (_g + _k));
    }

    public float Run(float input, FilterKind kind)
    {
        var band = _a * (_band + _g * (input - _low));
        var low = _low + _g * band;
        _band = 2 * band - _band;
        _low = 2 * low - _low;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.High => input - _k * band - low,
            FilterKind.Band => _k * band,
            _ => input,
        };
    }
}
