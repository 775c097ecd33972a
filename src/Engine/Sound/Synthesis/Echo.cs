namespace Eightfold.Engine.Synthesis;

/// <summary>Repeats what it hears from left and right in turn, each time softer and darker.</summary>
internal sealed class Echo(Room room)
{
    private readonly int _length = Math.Max(1, (int)(room.Echo * Mixer.Rate));
    private readonly DelayLine _left = new((int)(room.Echo * Mixer.Rate));
    private readonly DelayLine _right = new((int)(room.Echo * Mixer.Rate));
    private float _soft;
    private int _now;

    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        for (var i = 0; i < input.Length; i++, _now++)
        {
            var first = _left.Read(_now, _length);
            var second = _right.Read(_now, _length);
            _soft += (second * room.EchoLeft - _soft) * 0.35f;
            _left.Write(_now, input[i] + _soft);
            _right.Write(_now, first * room.EchoLeft);
            left[i] += first;
            right[i] += second;
        }
    }
}
