namespace Eightfold.Engine;

/// <summary>Easing functions for <see cref="Ease"/>.</summary>
public static class Easing
{
    /// <summary>Parameter of the back easings. With this value, they overshoot by a tenth of the distance.</summary>
    private const float Overshoot = 1.70158f;

    /// <param name="t">Elapsed time as a fraction of the duration, 0 to 1.</param>
    /// <returns>Fraction of the change, 0 to 1. The back easings go slightly beyond.</returns>
    public static float Apply(Ease ease, float t) => ease switch
    {
        Ease.InSine => Sine(t),
        Ease.OutSine => 1 - Sine(1 - t),
        Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
        Ease.InCubic => Cubic(t),
        Ease.OutCubic => 1 - Cubic(1 - t),
        Ease.InOutCubic => t < 0.5f ? Cubic(2 * t) / 2 : 1 - Cubic(2 - 2 * t) / 2,
        Ease.InCircular => Circular(t),
        Ease.OutCircular => 1 - Circular(1 - t),
        Ease.InOutCircular => t < 0.5f ? Circular(2 * t) / 2 : 1 - Circular(2 - 2 * t) / 2,
        Ease.InBack => Back(t),
        Ease.OutBack => 1 - Back(1 - t),
        Ease.InOutBack => t < 0.5f ? Back(2 * t) / 2 : 1 - Back(2 - 2 * t) / 2,
        _ => t,
    };

    private static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    private static float Cubic(float t) => t * t * t;

    private static float Circular(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));

    private static float Back(float t) => t * t * ((Overshoot + 1) * t - Overshoot);
}
