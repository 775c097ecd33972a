namespace Eightfold.Engine.Synthesis;

/// <summary>How loud a layer is over the life of a note.</summary>
internal static class Envelope
{
    /// <param name="time">Seconds since the note began.</param>
    public static float Level(Layer layer, float time)
    {
        if (time < layer.Attack) return time / layer.Attack;
        return layer.Sustain + (1 - layer.Sustain) * Fall(time - layer.Attack - layer.Hold, layer.Decay);
    }

    /// <summary>From 1 to exactly 0, fast at first, as everything that was struck falls silent.</summary>
    public static float Fall(float time, float length)
    {
        if (time <= 0) return 1;
        if (time >= length) return 0;
        const float end = 0.0067f; // e^−5
        return (MathF.Exp(-5 * time / length) - end) / (1 - end);
    }
}
