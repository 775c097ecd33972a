namespace Eightfold.Engine;

/// <summary>Width or height that an element requests from the layout.</summary>
/// <param name="Min">Minimum length.</param>
/// <param name="Preferred">Length if there is enough space.</param>
/// <param name="Flexible">Weight for the distribution of the remaining space.</param>
public readonly record struct SizeRequest(float Min, float Preferred, float Flexible = 0)
{
    public static SizeRequest Fixed(float length) => new(length, length);

    /// <summary>Maximum of two requests.</summary>
    internal SizeRequest MaxWith(SizeRequest other) =>
        new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred), MathF.Max(Flexible, other.Flexible));

    internal SizeRequest WithOverrides(float min, float preferred, float flexible)
    {
        min = MathF.Max(Min, min);
        return new SizeRequest(min, MathF.Max(min, preferred > 0 ? preferred : Preferred), MathF.Max(Flexible, flexible));
    }

    /// <summary>Length of an element that doesn't share the available length with others, such as the height of a child in a row.</summary>
    internal float FitInto(float available, bool stretch) =>
        stretch || Flexible > 0 ? MathF.Max(Min, available) : Math.Clamp(available, Min, MathF.Max(Min, Preferred));
}
