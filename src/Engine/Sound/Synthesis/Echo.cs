namespace Eightfold.Engine.Synthesis;

/// <summary>Ping-pong delay: repeats the sound alternately on the left and right, each time quieter and darker.</summary>
internal sealed class Echo(Room room)
{
    private readonly int _delayFrames = Math.Max(1, (int)(room.Echo * Mixer.SampleRate));
    private readonly DelayLine _left = new((int)(room.Echo * Mixer.SampleRate));
    private readonly DelayLine _right = new((int)(room.Echo * Mixer.SampleRate));
    private float _damped;
    private int _now;

    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        for (var i = 0; i < input.Length; i++, _now++)
        {
            var first = _left.Read(_now, _delayFrames);
            var second = _right.Read(_now, _delayFrames);
            _damped += (second * room.EchoLeft - _damped) * 0.35f;
            _left.Write(_now, input[i] + _damped);
            _right.Write(_now, first * room.EchoLeft);
            left[i] += first;
            right[i] += second;
        }
    }
}
