/*
 * Looks up a colour by time in a list of keys, blending linearly between the two neighbours. The
 * keys must be in ascending order of time, since neither the constructor nor TryParse sorts them.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Eightfold.Engine;

/// <summary>Colour over time or distance. In a template: <c>color="0 #FFD06A, 1 #FF9F3F00"</c>, or a single colour.</summary>
public sealed class Gradient(params Gradient.Key[] keys)
{
    public readonly record struct Key(float Time, Color Color);

    public IReadOnlyList<Key> Keys => keys;

    public static implicit operator Gradient(Color color) => new(new Key(0, color));

    public static bool TryParse(ReadOnlySpan<char> text, [NotNullWhen(true)] out Gradient? gradient)
    {
        gradient = null;
        var keys = new List<Key>();
        foreach (var range in text.Split(','))
        {
            var keyText = text[range].Trim();
            // Without a space, IndexOf gives −1: the time stays 0 and the slice for the colour
            // starts at 0, so it takes the whole text.
            var space = keyText.IndexOf(' ');
            var time = 0f;
            if (space >= 0 && !float.TryParse(keyText[..space], NumberStyles.Float, CultureInfo.InvariantCulture, out time)) return false;
            if (!Color.TryParse(keyText[(space + 1)..], out var color)) return false;
            keys.Add(new Key(time, color));
        }
        gradient = new Gradient([.. keys]);
        return true;
    }

    public Color At(float time)
    {
        if (keys.Length == 0) return Color.White;
        if (time <= keys[0].Time) return keys[0].Color;
        // With keys at 0 and 2, time 0.5 blends by 0.25. If two keys share a time, the strict <
        // moves on to the later one, which avoids a division by 0.
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Color.Lerp(keys[i - 1].Color, keys[i].Color, (time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time));
        return keys[^1].Color;
    }
}
