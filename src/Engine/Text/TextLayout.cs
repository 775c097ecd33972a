using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A text laid out in a box: its lines, characters and caret places. Its space has x to the right and y up, with
/// the origin in the box's upper left corner. One object can be filled again and again.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Width and height that a text takes, wrapped at <paramref name="width"/> if its style wraps.</summary>
    public static Vector2 Measure(ReadOnlySpan<char> text, in TextStyle style, float width = float.PositiveInfinity) => default;

    /// <summary>Lays a text out. A box without end fits around it.</summary>
    /// <param name="rich">Whether tags like "&lt;b&gt;" count.</param>
    public void Fill(ReadOnlySpan<char> text, in TextStyle style, Vector2 box, bool rich = true) { }

    /// <summary>What the lines take, whatever the box.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size of the characters: less than the style's where best fit shrank them.</summary>
    public float FontSize { get; private set; }

    public ReadOnlySpan<TextLine> Lines => default;

    /// <summary>Where a caret stands before the character at <paramref name="index"/>: a line without width.</summary>
    public Area Caret(int index) => default;

    /// <summary>The place between characters that lies nearest to a point.</summary>
    public int IndexAt(Vector2 point) => 0;

    /// <summary>Puts its triangles into the batch.</summary>
    /// <param name="toWorld">From the layout's space to that of the camera.</param>
    /// <param name="tint">Multiplies the style's colour; of tagged colours only the alpha.</param>
    public void Draw(Batch batch, in Matrix3x2 toWorld, Color tint) { }
}

/// <summary>A line of a laid out text, from character <paramref name="Start"/> up to <paramref name="End"/>.</summary>
public readonly record struct TextLine(int Start, int End, Area Area, float Baseline);
