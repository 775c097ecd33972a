/*
 * Converts between decibels and linear gain, with −100 dB and a gain of exactly 0 standing for
 * silence.
 */
namespace Eightfold.Engine.Synthesis;

internal static class Decibels
{
    public const float Silence = -100;

    public static float ToGain(float decibels) => decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);

    public static float FromGain(float gain) => gain <= 0 ? Silence : MathF.Max(Silence, 20 * MathF.Log10(gain));
}
