namespace Eightfold.Engine.Synthesis;

/// <summary>Plucked string (Karplus–Strong synthesis): a waveform circulates in a delay line and loses its high frequencies.</summary>
internal sealed class PluckedString
{
    private readonly float[] _samples = new float[2048];
    private int _periodFrames, _index;
    private float _decayFactor, _damping, _allPassCoefficient;
    private float _previousSample, _allPassInput, _allPassOutput;

    /// <param name="decay">Seconds until the string is silent.</param>
    /// <param name="brightness">Brightness of the attack, 0 to 1.</param>
    public void Pluck(float frequency, float decay, float brightness, ref RandomNoise noise)
    {
        _damping = 0.5f - 0.35f * brightness;
        var period = Math.Clamp(Mixer.SampleRate / frequency, 8, _samples.Length - 1) - _damping;
        _periodFrames = (int)(period - 0.3f);
        var periodFraction = period - _periodFrames;
        _allPassCoefficient = (1 - periodFraction) / (1 + periodFraction);
        _decayFactor = MathF.Pow(0.001f, period / Mixer.SampleRate / decay);
        _index = 0;
        _previousSample = _allPassInput = _allPassOutput = 0;

        // Initial waveform: a string that is pulled aside at one point, with a little noise from the finger.
        var pluckPosition = Math.Max(1, _periodFrames * 2 / 9);
        var (filtered, sum) = (0f, 0f);
        for (var pass = 0; pass < 2; pass++)
            for (var i = 0; i < _periodFrames; i++)
            {
                var stringShape = i < pluckPosition ? 1 : (float)-pluckPosition / (_periodFrames - pluckPosition);
                filtered += (stringShape + noise.Next() * 0.15f - filtered) * (0.08f + 0.7f * brightness * brightness);
                _samples[i] = filtered;
            }
        for (var i = 0; i < _periodFrames; i++) sum += _samples[i];
        var (mean, peak) = (sum / _periodFrames, 1e-6f);
        for (var i = 0; i < _periodFrames; i++) peak = Math.Max(peak, MathF.Abs(_samples[i] -= mean));
        for (var i = 0; i < _periodFrames; i++) _samples[i] /= peak;
    }

    public float Next()
    {
        var sample = _samples[_index];
        // A low-pass filter damps the high frequencies. An all-pass filter tunes the string to a fraction of a sample.
        var filtered = (sample + (_previousSample - sample) * _damping) * _decayFactor;
        _previousSample = sample;
        _allPassOutput = _allPassCoefficient * (filtered - _allPassOutput) + _allPassInput;
        _allPassInput = filtered;
        _samples[_index] = _allPassOutput;
        if (++_index == _periodFrames) _index = 0;
        return sample;
    }
}
