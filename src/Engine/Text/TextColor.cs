namespace Eightfold.Engine;

/// <summary>A single colour, or a vertical gradient over each line.</summary>
public readonly record struct TextColor(Color Top, Color Bottom)
{
    public static implicit operator TextColor(Color color) => new(color, color);

    public static TextColor operator *(TextColor color, Color tint) => new(color.Top * tint, color.Bottom * tint);

    /// <summary>Colour at a height of the line: 0 at the baseline, 1 at the top of capitals.</summary>
    public Color At(float height) => Top == Bottom ? Top : Color.Lerp(Bottom, Top, height);

    /// <summary>"#FFFFFF", or "#FFF3C4 #FF9F3F" from top to bottom.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out TextColor color)
    {
        text = text.Trim();
        var space = text.IndexOf(' ');
        var isColor = Color.TryParse(space < 0 ? text : text[..space], out var top);
        var bottom = top;
        if (space >= 0) isColor &= Color.TryParse(text[space..], out bottom);
        color = new TextColor(top, bottom);
        return isColor;
    }
}
