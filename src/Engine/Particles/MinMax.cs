using System.Globalization;

namespace Eightfold.Engine;

/// <summary>A value drawn by lot between two ends. In a template: <c>speed="2 4"</c>, or one number.</summary>
public readonly record struct MinMax(float Least, float Most)
{
    public static implicit operator MinMax(float value) => new(value, value);

    public float Draw() => Least == Most ? Least : float.Lerp(Least, Most, Random.Shared.NextSingle());

    public static bool TryParse(ReadOnlySpan<char> text, out MinMax range)
    {
        range = default;
        text = text.Trim();
        var space = text.IndexOf(' ');
        var first = space < 0 ? text : text[..space];
        if (!float.TryParse(first, NumberStyles.Float, CultureInfo.InvariantCulture, out var least)) return false;
        var most = least;
        if (space >= 0 && !float.TryParse(text[space..], NumberStyles.Float, CultureInfo.InvariantCulture, out most)) return false;
        range = new MinMax(least, most);
        return true;
    }
}
