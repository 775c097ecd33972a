/*
 * Turns the colour text of a tag into a Color, from a fixed set of names or a "#" notation,
 * without allocating a string for the lookup.
 */
namespace Eightfold.Engine;

/// <summary>Colours that tags can refer to by name.</summary>
internal static class ColorNames
{
    private static readonly Dictionary<string, Color> Colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White,
        ["black"] = Color.Black,
        ["grey"] = Color.Hex("#808080"),
        ["gray"] = Color.Hex("#808080"),
        ["red"] = Color.Hex("#FF0000"),
        ["green"] = Color.Hex("#00FF00"),
        ["blue"] = Color.Hex("#0000FF"),
        ["yellow"] = Color.Hex("#FFFF00"),
        ["orange"] = Color.Hex("#FFA500"),
        ["purple"] = Color.Hex("#A020F0"),
        ["magenta"] = Color.Hex("#FF00FF"),
        ["cyan"] = Color.Hex("#00FFFF"),
    };

    /// <summary>
    /// Must stay below Colors: static fields are initialised in textual order.
    /// </summary>
    private static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> ByName =
        Colors.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>
    /// Names ignore case. Text without "#" that isn't a known name fails.
    /// </summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color) =>
        ByName.TryGetValue(text, out color) || text.StartsWith('#') && Color.TryParse(text, out color);
}
