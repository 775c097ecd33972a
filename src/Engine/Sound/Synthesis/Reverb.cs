namespace Eightfold.Engine.Synthesis;

/// <summary>A room: eight echoes of different length that feed each other.</summary>
internal sealed class Reverb
{
    private const int Lines = 8;

    private static readonly int[] Lengths = [1423, 1777, 2137, 2473, 2909, 3323, 3761, 4211];
    private static readonly int[] Spread = [229, 347, 613, 811];

    private readonly int[] _lengths = new int[Lines];
    private readonly DelayLine[] _lines = new DelayLine[Lines];
    private readonly DelayLine[] _spread = [.. Spread.Select(length => new DelayLine(length))];
    private readonly DelayLine _before;
    private readonly int _wait;
    private readonly float[] _keep = new float[Lines];
    private readonly float[] _soft = new float[Lines];
    private readonly float _damping;
    private int _now;

    public Reverb(Room room)
    {
        _damping = 0.05f + 0.75f * room.Damping;
        _wait = (int)(room.Distance * Mixer.Rate);
        _before = new DelayLine(_wait);
        var length = Math.Max(0.1f, room.Length);
        // Where a sound lives long, the walls are far.
        var size = Math.Clamp(0.6f + 0.4f * length, 0.7f, 1.7f);
        for (var i = 0; i < Lines; i++)
        {
            _lengths[i] = (int)(Lengths[i] * size) | 1;
            _lines[i] = new DelayLine(_lengths[i] + 16);
            _keep[i] = MathF.Pow(0.001f, _lengths[i] / (Mixer.Rate * length));
        }
    }

    /// <summary>Adds the room's answer.</summary>
    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        Span<float> heard = stackalloc float[Lines];
        for (var i = 0; i < input.Length; i++, _now++)
        {
            _before.Write(_now, input[i]);
            var sample = Diffuse(_before.Read(_now, _wait));
            var sum = 0f;
            for (var line = 0; line < Lines; line++)
            {
                _soft[line] += (ReadLine(line) - _soft[line]) * (1 - _damping);
                sum += heard[line] = _soft[line] * _keep[line];
            }
            for (var line = 0; line < Lines; line++)
                _lines[line].Write(_now, sample * (line % 4 < 2 ? 1 : -1) + heard[line] - sum * (2f / Lines));
            left[i] += (heard[0] + heard[2] + heard[4] + heard[6]) * 0.35f;
            right[i] += (heard[1] + heard[3] + heard[5] + heard[7]) * 0.35f;
        }
    }

    private float ReadLine(int line)
    {
        if (line > 3) return _lines[line].Read(_now, _lengths[line]);
        // Half of the lines breathe a little, so that no tone of the room stands out.
        var back = _lengths[line] + 7 * MathF.Sin((_now & 0xFFFFF) * (2 * MathF.PI * (line + 1) / 0x100000));
        var whole = (int)back;
        var here = _lines[line].Read(_now, whole);
        return here + (_lines[line].Read(_now, whole + 1) - here) * (back - whole);
    }

    private float Diffuse(float sample)
    {
        for (var i = 0; i < _spread.Length; i++)
        {
            var late = _spread[i].Read(_now, Spread[i]);
            var fresh = sample - late * 0.6f;
            _spread[i].Write(_now, fresh);
            sample = late + fresh * 0.6f;
        }
        return sample;
    }
}
