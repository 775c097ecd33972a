/*
 * Adds a stereo reverb of a mono signal to the caller's buffers. Each sample passes the pre-delay
 * and the all-pass diffusers, then enters eight delay lines whose damped outputs are mixed and fed
 * back. One frame counter positions all delay lines and, like their contents, carries on from call
 * to call.
 */
namespace Eightfold.Engine.Synthesis;

/// <summary>Reverb: a feedback delay network of eight delay lines.</summary>
internal sealed class Reverb
{
    private const int LineCount = 8;

    private static readonly int[] BaseDelayFrames = [1423, 1777, 2137, 2473, 2909, 3323, 3761, 4211];
    private static readonly int[] DiffuserDelayFrames = [229, 347, 613, 811];

    private readonly int[] _delayFrames = new int[LineCount];
    private readonly DelayLine[] _lines = new DelayLine[LineCount];
    private readonly DelayLine[] _diffusers = [.. DiffuserDelayFrames.Select(length => new DelayLine(length))];
    private readonly DelayLine _preDelay;
    private readonly int _preDelayFrames;
    private readonly float[] _feedback = new float[LineCount];
    private readonly float[] _filtered = new float[LineCount];
    private readonly float _damping;
    private int _frame;

    public Reverb(Room room)
    {
        _damping = 0.05f + 0.75f * room.Damping;
        _preDelayFrames = (int)(room.PreDelaySeconds * Mixer.SampleRate);
        _preDelay = new DelayLine(_preDelayFrames);
        var length = Math.Max(0.1f, room.ReverbSeconds);
        // A long reverb suggests a large room.
        var sizeFactor = Math.Clamp(0.6f + 0.4f * length, 0.7f, 1.7f);
        for (var i = 0; i < LineCount; i++)
        {
            // Setting the lowest bit makes each delay odd, so no two share the factor 2. For 1.2
            // seconds of reverb the factor is 1.08, and 1423 becomes 1536, then 1537.
            _delayFrames[i] = (int)(BaseDelayFrames[i] * sizeFactor) | 1;
            // A modulated read reaches up to 7 frames past the nominal delay, plus one for
            // interpolation.
            _lines[i] = new DelayLine(_delayFrames[i] + 16);
            // Gives every line a loss of 60 dB per reverb time: a delay of a tenth of that time
            // gets 0.001^0.1, about 0.5.
            _feedback[i] = MathF.Pow(0.001f, _delayFrames[i] / (Mixer.SampleRate * length));
        }
    }

    /// <summary>Adds the reverb of the input.</summary>
    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        Span<float> lineOutputs = stackalloc float[LineCount];
        for (var i = 0; i < input.Length; i++, _frame++)
        {
            _preDelay.Write(_frame, input[i]);
            var sample = Diffuse(_preDelay.Read(_frame, _preDelayFrames));
            var sum = 0f;
            for (var line = 0; line < LineCount; line++)
            {
                _filtered[line] += (ReadLine(line) - _filtered[line]) * (1 - _damping);
                sum += lineOutputs[line] = _filtered[line] * _feedback[line];
            }
            // Needs the complete sum, hence a second loop. Subtracting a quarter of it mixes the
            // lines but keeps their energy: 1 and seven zeros become 0.75 and seven times −0.25,
            // whose squares still add up to 1.
            for (var line = 0; line < LineCount; line++)
                _lines[line].Write(_frame, sample * (line % 4 < 2 ? 1 : -1) + lineOutputs[line] - sum * (2f / LineCount));
            left[i] += (lineOutputs[0] + lineOutputs[2] + lineOutputs[4] + lineOutputs[6]) * 0.35f;
            right[i] += (lineOutputs[1] + lineOutputs[3] + lineOutputs[5] + lineOutputs[7]) * 0.35f;
        }
    }

    /// <summary>
    /// The masked counter spans a whole number of sine cycles (line + 1), so the delay doesn't jump
    /// when it wraps.
    /// </summary>
    private float ReadLine(int line)
    {
        if (line > 3) return _lines[line].Read(_frame, _delayFrames[line]);
        // Half of the delay lines are slightly modulated, to avoid a metallic resonance.
        var delayFrames = _delayFrames[line] + 7 * MathF.Sin((_frame & 0xFFFFF) * (2 * MathF.PI * (line + 1) / 0x100000));
        var wholeFrames = (int)delayFrames;
        var current = _lines[line].Read(_frame, wholeFrames);
        return current + (_lines[line].Read(_frame, wholeFrames + 1) - current) * (delayFrames - wholeFrames);
    }

    private float Diffuse(float sample)
    {
        for (var i = 0; i < _diffusers.Length; i++)
        {
            var delayed = _diffusers[i].Read(_frame, DiffuserDelayFrames[i]);
            // An input of 1 leaves as 0.6 at once, 0.64 after the delay, then −0.384: spread in
            // time, with all frequencies equally loud.
            var lineInput = sample - delayed * 0.6f;
            _diffusers[i].Write(_frame, lineInput);
            sample = delayed + lineInput * 0.6f;
        }
        return sample;
    }
}
