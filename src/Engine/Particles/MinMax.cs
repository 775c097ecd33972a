/*
 * Parses a range from text and draws evenly distributed random values from it; a single number
 * becomes a range with equal ends.
 */
using System.Globalization;

namespace Eightfold.Engine;

/// <summary>A range for random values. In a template: <c>speed="2 4"</c>, or one number.</summary>
public readonly record struct MinMax(float Min, float Max)
{
    public static implicit operator MinMax(float value) => new(value, value);

    public float GetRandom() => Min == Max ? Min : float.Lerp(Min, Max, Random.Shared.NextSingle());

    public static bool TryParse(ReadOnlySpan<char> text, out MinMax range)
    {
        range = default;
        text = text.Trim();
        var space = text.IndexOf(' ');
        var minText = space < 0 ? text : text[..space];
        if (!float.TryParse(minText, NumberStyles.Float, CultureInfo.InvariantCulture, out var min)) return false;
        var max = min;
        // The slice still begins with the space, which NumberStyles.Float permits. Several spaces
        // between the numbers therefore work too, but a third number fails.
        if (space >= 0 && !float.TryParse(text[space..], NumberStyles.Float, CultureInfo.InvariantCulture, out max)) return false;
        range = new MinMax(min, max);
        return true;
    }
}
