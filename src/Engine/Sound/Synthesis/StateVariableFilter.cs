namespace Eightfold.Engine.Synthesis;

/// <summary>State-variable filter: low-pass, high-pass or band-pass. It stays stable while the cutoff changes.</summary>
internal struct StateVariableFilter
{
    private float _low, _band;
    private float _frequencyCoefficient, _dampingCoefficient, _normalization;

    /// <param name="resonance">0 to 1.</param>
    public void Tune(float cutoff, float resonance)
    {
        _frequencyCoefficient = MathF.Tan(MathF.PI * Math.Clamp(cutoff, 20, Mixer.SampleRate * 0.45f) / Mixer.SampleRate);
        _dampingCoefficient = 2 - 1.95f * Math.Clamp(resonance, 0, 1);
        _normalization = 1 / (1 + _frequencyCoefficient * (_frequencyCoefficient + _dampingCoefficient));
    }

    /// <summary>Sets the state that a constant input leads to.</summary>
    public void Reset(float input) => (_low, _band) = (input, 0);

    public float Run(float input, FilterKind kind)
    {
        var band = _normalization * (_band + _frequencyCoefficient * (input - _low));
        var low = _low + _frequencyCoefficient * band;
        _band = 2 * band - _band;
        _low = 2 * low - _low;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.High => input - _dampingCoefficient * band - low,
            FilterKind.Band => _dampingCoefficient * band,
            _ => input,
        };
    }
}
