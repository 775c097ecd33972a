/*
 * Synthesises one layer of a note in short blocks. Start resets all state, so that one object can
 * play many notes in turn. Each Render then generates a raw signal (noise, string or wavetable
 * tones), filters and saturates it, and adds it to the caller's buffers with envelope, gain and
 * pan applied. Phases, filter memory and envelope level carry over between calls, so the blocks of
 * a note must be rendered in order until IsDone is set.
 */
namespace Eightfold.Engine.Synthesis;

/// <summary>One playing layer of a note.</summary>
internal sealed class LayerVoice
{
    /// <summary>
    /// Pitch, cutoff and modulation depth are computed once per block, so this is also the time
    /// resolution of bends, vibrato and sweeps.
    /// </summary>
    public const int BlockFrames = 32;
    private const int MaxUnison = 7;

    private readonly float[] _phases = new float[MaxUnison];
    private PluckedString? _string;
    private Layer _layer = null!;
    private WaveTable _table = null!;
    private StateVariableFilter _leftFilter, _rightFilter;
    private RandomNoise _noise;
    private float _pitch, _noteSeconds, _gain, _velocity;
    private float _modulatorPhase;

    /// <summary>Level of the envelope at the end of the last block.</summary>
    private float _level;

    private int _ageFrames;

    public bool IsDone { get; private set; } = true;

    /// <param name="length">Seconds until the note is released.</param>
    /// <param name="velocity">See <see cref="Note.Velocity"/>.</param>
    public void Start(Layer layer, WaveTable table, float note, float length, float velocity, float gain, uint seed)
    {
        (_layer, _table, _pitch, _noteSeconds) = (layer, table, note + layer.Transpose, length);
        _velocity = velocity;
        // Sensitivity blends between full gain and gain proportional to velocity: at 0.5, a
        // velocity of 0.6 gives 0.5 + 0.3 = 0.8.
        _gain = gain * Decibels.ToGain(layer.Volume) * (1 - layer.VelocitySensitivity + layer.VelocitySensitivity * velocity);
        _noise = new RandomNoise(seed);
        // The filters still hold the signal of the voice's previous note, which would leak into
        // this one.
        _leftFilter = _rightFilter = default;
        (_modulatorPhase, _level, _ageFrames, IsDone) = (0, 0, 0, false);
        // Scattered phases keep unison voices from adding up to a sharp peak at the onset. They
        // come from the seeded noise, so the same seed repeats them.
        for (var i = 0; i < _phases.Length; i++) _phases[i] = layer.Unison > 1 ? MathF.Abs(_noise.Next()) * 0.999f : 0;
        if (layer.Wave == Wave.String)
            (_string ??= new PluckedString()).Pluck(Pitch.Frequency(_pitch), layer.Decay, velocity, ref _noise);
    }

    /// <summary>Adds the next <see cref="BlockFrames"/> samples.</summary>
    public void Render(Span<float> left, Span<float> right)
    {
        var time = (float)_ageFrames / Mixer.SampleRate;
        _ageFrames += BlockFrames;
        Span<float> layerLeft = stackalloc float[BlockFrames];
        Span<float> layerRight = stackalloc float[BlockFrames];
        // Tones are added to this buffer, so it must start at zero. The right one is filled only
        // for a wide layer and must not be read otherwise.
        layerLeft.Clear();
        var isWide = Generate(time, layerLeft, layerRight);
        ApplyFilter(time, layerLeft, layerRight, isWide);

        // The envelope is evaluated at block ends and interpolated between them, which avoids
        // audible steps. Since the level starts at 0, even an attack of 0 becomes a ramp over the
        // first block.
        var previousLevel = _level;
        _level = LevelAt((float)_ageFrames / Mixer.SampleRate);
        IsDone = (float)_ageFrames / Mixer.SampleRate >= _layer.GetDuration(_noteSeconds);
        // Panning only lowers the opposite side: 0.5 gives 0.5 on the left and 1 on the right, and
        // 0 leaves both at 1.
        var leftGain = _gain * MathF.Min(1, 1 - _layer.Pan);
        var rightGain = _gain * MathF.Min(1, 1 + _layer.Pan);
        for (var i = 0; i < BlockFrames; i++)
        {
            var level = previousLevel + (_level - previousLevel) * (i + 1) / BlockFrames;
            left[i] += layerLeft[i] * level * leftGain;
            right[i] += (isWide ? layerRight : layerLeft)[i] * level * rightGain;
        }
    }

    /// <summary>Generates samples. Returns false for a mono layer, which fills only <paramref name="left"/>.</summary>
    private bool Generate(float time, Span<float> left, Span<float> right)
    {
        switch (_layer.Wave)
        {
            case Wave.Noise:
                for (var i = 0; i < BlockFrames; i++) left[i] = _noise.Next();
                if (_layer.Width == 0) return false;
                // Crossfades from the left sample to an independent one, so the channels are
                // identical at width 0 and unrelated at 1.
                for (var i = 0; i < BlockFrames; i++) right[i] = left[i] + (_noise.Next() - left[i]) * _layer.Width;
                return true;
            case Wave.String:
                for (var i = 0; i < BlockFrames; i++) left[i] = _string!.Next();
                return false;
            default:
                return GenerateTones(time, left, right);
        }
    }

    private bool GenerateTones(float time, Span<float> left, Span<float> right)
    {
        // After its delay, the vibrato grows to full depth over half a second.
        var vibrato = _layer.Vibrato == 0 || time < _layer.VibratoDelay
            ? 0
            : _layer.Vibrato * MathF.Min(1, (time - _layer.VibratoDelay) * 2) * MathF.Sin(2 * MathF.PI * _layer.VibratoRate * time);
        var note = _pitch + vibrato + _layer.Bend * Envelope.Decay(time, _layer.BendTime);

        Span<float> samples = stackalloc float[BlockFrames];
        Span<float> phaseOffsets = stackalloc float[BlockFrames];
        phaseOffsets.Clear();
        if (_layer.Modulation > 0) Modulate(time, Pitch.Frequency(note), phaseOffsets);

        var voices = Math.Clamp(_layer.Unison, 1, MaxUnison);
        var isWide = voices > 1 && _layer.Width > 0;
        if (isWide) right.Clear();
        // Detuned voices add up in power rather than amplitude, so four voices get a gain of 0.5
        // each to stay about as loud as one.
        var voiceGain = 1 / MathF.Sqrt(voices);
        for (var voice = 0; voice < voices; voice++)
        {
            // Spreads the voices evenly from −1 to 1. Three voices with a detuning of 0.2 are
            // shifted by −0.1, 0 and 0.1 semitones.
            var position = voices == 1 ? 0 : voice * 2f / (voices - 1) - 1;
            var step = Pitch.Frequency(note + position * _layer.Detune / 2) / Mixer.SampleRate;
            var table = _table.GetTable(step);
            var phase = _phases[voice];
            // Voices with similar tuning are panned to opposite sides.
            var pan = (voice % 2 == 0 ? position : -position) * _layer.Width;
            var (toLeft, toRight) = isWide ? (voiceGain * (1 - MathF.Max(0, pan)), voiceGain * (1 + MathF.Min(0, pan))) : (voiceGain, 0);
            for (var i = 0; i < BlockFrames; i++)
            {
                var samplePhase = phase + phaseOffsets[i];
                // Subtracting the floor also wraps negative phases, which modulation can cause:
                // −0.25 becomes 0.75.
                samples[i] = WaveTable.Read(table, samplePhase - MathF.Floor(samplePhase));
                phase += step;
            }
            // Keeps the stored phase small; a growing float would lose precision and detune long
            // notes.
            phase -= MathF.Floor(phase);
            for (var i = 0; i < BlockFrames; i++) left[i] += samples[i] * toLeft;
            if (isWide)
                for (var i = 0; i < BlockFrames; i++) right[i] += samples[i] * toRight;
            _phases[voice] = phase;
        }
        return isWide;
    }

    private void Modulate(float time, float frequency, Span<float> phaseOffsets)
    {
        var sustain = _layer.ModulationSustain;
        // Dividing by 2π converts radians to cycles, the unit of the phases. Softer notes are
        // modulated less and sound duller: a velocity of 0.5 gives 70% of the depth.
        var depth = _layer.Modulation * (0.4f + 0.6f * _velocity) / (2 * MathF.PI) *
            (sustain + (1 - sustain) * Envelope.Decay(time, _layer.ModulationDecay));
        var step = frequency * _layer.ModulatorRatio / Mixer.SampleRate;
        for (var i = 0; i < BlockFrames; i++)
        {
            phaseOffsets[i] = depth * MathF.Sin(2 * MathF.PI * _modulatorPhase);
            _modulatorPhase += step;
            if (_modulatorPhase >= 1) _modulatorPhase -= MathF.Floor(_modulatorPhase);
        }
    }

    private void ApplyFilter(float time, Span<float> left, Span<float> right, bool isWide)
    {
        if (_layer.Filter != FilterKind.None)
        {
            // Sums offsets in octaves. With full tracking and sensitivity, pitch 72 at velocity
            // 0.5 gives 1 − 0.5, which raises a cutoff of 1000 Hz to about 1414 Hz. Bend and
            // vibrato don't affect it.
            var octaves = (_pitch - 60) / 12 * _layer.KeyTracking + _layer.Sweep * Envelope.Decay(time, _layer.SweepTime)
                + (_velocity - 1) * _layer.VelocitySensitivity;
            var cutoff = _layer.Cutoff * MathF.Pow(2, octaves);
            _leftFilter.Tune(cutoff, _layer.Resonance);
            for (var i = 0; i < BlockFrames; i++) left[i] = _leftFilter.Run(left[i], _layer.Filter);
            if (isWide)
            {
                _rightFilter.Tune(cutoff, _layer.Resonance);
                for (var i = 0; i < BlockFrames; i++) right[i] = _rightFilter.Run(right[i], _layer.Filter);
            }
        }
        if (_layer.Drive <= 0) return;
        Saturate(left, 1 + _layer.Drive * 4);
        if (isWide) Saturate(right, 1 + _layer.Drive * 4);
    }

    private static void Saturate(Span<float> samples, float gain)
    {
        foreach (ref var sample in samples)
        {
            // The curve stays within ±1 for any input. The factor after it falls from 1 towards
            // 0.8 as the gain rises, offsetting some of the added loudness: a drive of 1 means a
            // gain of 5 and a limit of 0.84.
            var amplified = sample * gain;
            sample = amplified / MathF.Sqrt(1 + amplified * amplified) * (1 + 0.25f / gain) / 1.25f;
        }
    }

    private float LevelAt(float time)
    {
        // A string decays by itself, but can be damped earlier.
        var level = _layer.Wave == Wave.String ? 1 : Envelope.Level(_layer, time);
        var isSustained = _layer.Sustain > 0 || _layer.Wave == Wave.String;
        // The release begins after attack and held time, as in Layer.GetDuration, so the level
        // reaches 0 when the voice is done. Layers without sustain ignore the held time and simply
        // decay.
        return isSustained && time > _noteSeconds + _layer.Attack ? level * Envelope.Decay(time - _noteSeconds - _layer.Attack, _layer.Release) : level;
    }
}
