namespace Eightfold.Engine.Synthesis;

/// <summary>Reverb: a feedback delay network of eight delay lines.</summary>
internal sealed class Reverb
{
    private const int LineCount = 8;

    private static readonly int[] Lengths = [1423, 1777, 2137, 2473, 2909, 3323, 3761, 4211];
    private static readonly int[] DiffuserLengths = [229, 347, 613, 811];

    private readonly int[] _lengths = new int[LineCount];
    private readonly DelayLine[] _lines = new DelayLine[LineCount];
    private readonly DelayLine[] _diffusers = [.. DiffuserLengths.Select(length => new DelayLine(length))];
    private readonly DelayLine _preDelay;
    private readonly int _preDelayFrames;
    private readonly float[] _feedback = new float[LineCount];
    private readonly float[] _damped = new float[LineCount];
    private readonly float _damping;
    private int _now;

    public Reverb(Room room)
    {
        _damping = 0.05f + 0.75f * room.Damping;
        _preDelayFrames = (int)(room.Distance * Mixer.SampleRate);
        _preDelay = new DelayLine(_preDelayFrames);
        var length = Math.Max(0.1f, room.Length);
        // A long reverb suggests a large room.
        var size = Math.Clamp(0.6f + 0.4f * length, 0.7f, 1.7f);
        for (var i = 0; i < LineCount; i++)
        {
            _lengths[i] = (int)(Lengths[i] * size) | 1;
            _lines[i] = new DelayLine(_lengths[i] + 16);
            _feedback[i] = MathF.Pow(0.001f, _lengths[i] / (Mixer.SampleRate * length));
        }
    }

    /// <summary>Adds the reverb of the input.</summary>
    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        Span<float> heard = stackalloc float[LineCount];
        for (var i = 0; i < input.Length; i++, _now++)
        {
            _preDelay.Write(_now, input[i]);
            var sample = Diffuse(_preDelay.Read(_now, _preDelayFrames));
            var sum = 0f;
            for (var line = 0; line < LineCount; line++)
            {
                _damped[line] += (ReadLine(line) - _damped[line]) * (1 - _damping);
                sum += heard[line] = _damped[line] * _feedback[line];
            }
            for (var line = 0; line < LineCount; line++)
                _lines[line].Write(_now, sample * (line % 4 < 2 ? 1 : -1) + heard[line] - sum * (2f / LineCount));
            left[i] += (heard[0] + heard[2] + heard[4] + heard[6]) * 0.35f;
            right[i] += (heard[1] + heard[3] + heard[5] + heard[7]) * 0.35f;
        }
    }

    private float ReadLine(int line)
    {
        if (line > 3) return _lines[line].Read(_now, _lengths[line]);
        // Half of the delay lines are slightly modulated, to avoid a metallic resonance.
        var back = _lengths[line] + 7 * MathF.Sin((_now & 0xFFFFF) * (2 * MathF.PI * (line + 1) / 0x100000));
        var whole = (int)back;
        var here = _lines[line].Read(_now, whole);
        return here + (_lines[line].Read(_now, whole + 1) - here) * (back - whole);
    }

    private float Diffuse(float sample)
    {
        for (var i = 0; i < _diffusers.Length; i++)
        {
            var late = _diffusers[i].Read(_now, DiffuserLengths[i]);
            var fresh = sample - late * 0.6f;
            _diffusers[i].Write(_now, fresh);
            sample = late + fresh * 0.6f;
        }
        return sample;
    }
}
