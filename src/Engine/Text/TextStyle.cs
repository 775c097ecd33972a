using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Style of a text. Lengths are in units of the 1920×1080 design.</summary>
public record struct TextStyle()
{
    public float Size { get; set; } = 28;

    public FontWeight Weight { get; set; } = FontWeight.SemiBold;

    public bool Italic { get; set; }

    public TextColor Color { get; set; } = Engine.Color.White;

    public TextAlign Align { get; set; } = TextAlign.Center;

    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;

    /// <summary>Whether lines are wrapped at the width of the box. Otherwise they only end at explicit line breaks.</summary>
    public bool Wrap { get; set; } = true;

    /// <summary>Minimum font size for best fit: a text that is too large for its box is reduced down to this size. 0 disables best fit.</summary>
    public float BestFitMinSize { get; set; }

    /// <summary>Extra space after each character, relative to the font size.</summary>
    public float LetterSpacing { get; set; }

    /// <summary>Line distance, in line heights.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Outline width; 0 for none.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Engine.Color.Hex("#0B0D14");

    /// <summary>Shadow offset, y up. A text without an offset and a blur has no shadow.</summary>
    public Vector2 Shadow { get; set; }

    /// <summary>Blur width of the shadow's edge.</summary>
    public float ShadowBlur { get; set; }

    public Color ShadowColor { get; set; } = Engine.Color.Hex("#0B0D14");
}

public enum FontWeight : short { Regular = 400, Medium = 500, SemiBold = 600, Bold = 700, Heavy = 800 }

public enum TextAlign : byte { Left, Center, Right }

public enum VerticalAlign : byte { Top, Middle, Bottom }
