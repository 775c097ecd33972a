using System.Globalization;

namespace Eightfold;

/// <summary>Random numbers without duplicates, and conversions between values and text.</summary>
public static class ValueUtils
{
    private const char ListSeparator = '~';

    /// <summary>
    /// Returns random numbers in a range whose maximum is exclusive. They are unique, unless the range has fewer
    /// numbers than requested.
    /// </summary>
    public static List<int> GetUniqueRandomNumbers(int count, int minNumber, int maxNumber)
    {
        var drawn = new List<int>(count);
        var hasEnoughNumbers = maxNumber - minNumber >= count;
        while (drawn.Count < count)
        {
            var number = RandNumber.Random(minNumber, maxNumber);
            if (!hasEnoughNumbers || !drawn.Contains(number)) drawn.Add(number);
        }
        return drawn;
    }

    /// <summary>Maps 0 to 1 onto 0 to 255.</summary>
    public static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    /// <summary>Returns a colour in hexadecimal RGB, as in "FF8000".</summary>
    public static string ToRGBHex(Color color) => $"{ToByte(color.R):X2}{ToByte(color.G):X2}{ToByte(color.B):X2}";

    /// <summary>Adds colour tags to a text, as in "[FF8000]text[-]".</summary>
    public static string ToBracketColorText(string text, Color color) => ToBracketColorText(text, ToRGBHex(color));

    /// <inheritdoc cref="ToBracketColorText(string, Color)"/>
    public static string ToBracketColorText(string text, string hexColor) => $"[{hexColor}]{text}[-]";

    /// <summary>Returns the enum member with a name, ignoring case. An unknown name is logged and returns the zero value.</summary>
    public static T ParseEnum<T>(string value) where T : struct, Enum
    {
        if (Enum.TryParse<T>(value, ignoreCase: true, out var member)) return member;
        Log.Error($"\"{value}\" isn't a valid {typeof(T).Name}");
        return default;
    }

    /// <summary>Parses a list such as "1~2~3".</summary>
    /// <exception cref="FormatException">An element can't be parsed.</exception>
    public static List<T> ParseList<T>(string? value) where T : IParsable<T> =>
        value is null ? [] : [.. value.Split(ListSeparator).Select(piece => T.Parse(piece, CultureInfo.InvariantCulture))];
}
