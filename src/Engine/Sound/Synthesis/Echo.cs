/*
 * Feeds the mono input into the left delay line, whose output feeds the right one, whose filtered
 * output returns to the left.
 */
namespace Eightfold.Engine.Synthesis;

/// <summary>Ping-pong delay: repeats the sound alternately on the left and right, each time quieter and darker.</summary>
internal sealed class Echo(Room room)
{
    /// <summary>
    /// At least one frame, because each slot is read before it is written; a delay of 0 would
    /// return stale samples.
    /// </summary>
    private readonly int _delayFrames = Math.Max(1, (int)(room.EchoSeconds * Mixer.SampleRate));
    private readonly DelayLine _left = new((int)(room.EchoSeconds * Mixer.SampleRate));
    private readonly DelayLine _right = new((int)(room.EchoSeconds * Mixer.SampleRate));
    private float _filtered;
    private int _frame;

    public void Render(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        for (var i = 0; i < input.Length; i++, _frame++)
        {
            var leftEcho = _left.Read(_frame, _delayFrames);
            var rightEcho = _right.Read(_frame, _delayFrames);
            // One-pole low-pass in the feedback path, so each round trip loses more treble.
            _filtered += (rightEcho * room.EchoFeedback - _filtered) * 0.35f;
            _left.Write(_frame, input[i] + _filtered);
            _right.Write(_frame, leftEcho * room.EchoFeedback);
            left[i] += leftEcho;
            right[i] += rightEcho;
        }
    }
}
