namespace Eightfold.Engine;

/// <summary>One length of an element.</summary>
/// <param name="Min">What it needs to work.</param>
/// <param name="Preferred">What it takes when there is room.</param>
/// <param name="Flexible">Its share of the room that is left over.</param>
public readonly record struct SizeWish(float Min, float Preferred, float Flexible = 0)
{
    public static SizeWish Fixed(float length) => new(length, length);

    /// <summary>The larger of two wishes.</summary>
    internal SizeWish Or(SizeWish other) =>
        new(MathF.Max(Min, other.Min), MathF.Max(Preferred, other.Preferred), MathF.Max(Flexible, other.Flexible));

    internal SizeWish Corrected(float min, float preferred, float flexible)
    {
        min = MathF.Max(Min, min);
        return new SizeWish(min, MathF.Max(min, preferred > 0 ? preferred : Preferred), MathF.Max(Flexible, flexible));
    }

    /// <summary>What it takes of a room that it has for itself.</summary>
    internal float In(float room, bool all) => all || Flexible > 0 ? MathF.Max(Min, room) : Math.Clamp(room, Min, MathF.Max(Min, Preferred));
}
