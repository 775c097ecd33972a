namespace Eightfold.Engine.Synthesis;

/// <summary>Volume envelope of a layer over the duration of a note.</summary>
internal static class Envelope
{
    /// <param name="time">Seconds since the note began.</param>
    public static float Level(Layer layer, float time)
    {
        if (time < layer.Attack) return time / layer.Attack;
        return layer.Sustain + (1 - layer.Sustain) * Decay(time - layer.Attack - layer.Hold, layer.Decay);
    }

    /// <summary>Returns an exponential decay from 1 to exactly 0, like that of a struck instrument.</summary>
    public static float Decay(float time, float length)
    {
        if (time <= 0) return 1;
        if (time >= length) return 0;
        const float endLevel = 0.0067f; // e^−5
        return (MathF.Exp(-5 * time / length) - endLevel) / (1 - endLevel);
    }
}
