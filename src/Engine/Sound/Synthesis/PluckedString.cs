namespace Eightfold.Engine.Synthesis;

/// <summary>Plucked string (Karplus–Strong synthesis): a waveform circulates in a delay line and loses its high frequencies.</summary>
internal sealed class PluckedString
{
    private readonly float[] _line = new float[2048];
    private int _length, _place;
    private float _loss, _softness, _tuning;
    private float _last, _in, _out;

    /// <param name="decay">Seconds until the string is silent.</param>
    /// <param name="brightness">Brightness of the attack, 0 to 1.</param>
    public void Pluck(float frequency, float decay, float brightness, ref Noise noise)
    {
        _softness = 0.5f - 0.35f * brightness;
        var round = Math.Clamp(Mixer.SampleRate / frequency, 8, _line.Length - 1) - _softness;
        _length = (int)(round - 0.3f);
        var rest = round - _length;
        _tuning = (1 - rest) / (1 + rest);
        _loss = MathF.Pow(0.001f, round / Mixer.SampleRate / decay);
        _place = 0;
        _last = _in = _out = 0;

        // Initial waveform: a string that is pulled aside at one point, with a little noise from the finger.
        var pulled = Math.Max(1, _length * 2 / 9);
        var (soft, sum) = (0f, 0f);
        for (var turn = 0; turn < 2; turn++)
            for (var i = 0; i < _length; i++)
            {
                var snap = i < pulled ? 1 : (float)-pulled / (_length - pulled);
                soft += (snap + noise.Next() * 0.15f - soft) * (0.08f + 0.7f * brightness * brightness);
                _line[i] = soft;
            }
        for (var i = 0; i < _length; i++) sum += _line[i];
        var (middle, peak) = (sum / _length, 1e-6f);
        for (var i = 0; i < _length; i++) peak = Math.Max(peak, MathF.Abs(_line[i] -= middle));
        for (var i = 0; i < _length; i++) _line[i] /= peak;
    }

    public float Next()
    {
        var sample = _line[_place];
        // A low-pass filter damps the high frequencies. An all-pass filter tunes the string to a fraction of a sample.
        var soft = (sample + (_last - sample) * _softness) * _loss;
        _last = sample;
        _out = _tuning * (soft - _out) + _in;
        _in = soft;
        _line[_place] = _out;
        if (++_place == _length) _place = 0;
        return sample;
    }
}
