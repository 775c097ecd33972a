using System.Numerics;

namespace Eightfold.Engine;

/// <summary>How a text looks. Lengths are in units of the 1920×1080 design.</summary>
public record struct TextStyle()
{
    public float Size { get; set; } = 28;

    public FontWeight Weight { get; set; } = FontWeight.SemiBold;

    public bool Italic { get; set; }

    public TextColor Color { get; set; } = Engine.Color.White;

    public TextAlign Align { get; set; } = TextAlign.Center;

    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;

    /// <summary>Begins a new line where the width ends; otherwise only where the text says so.</summary>
    public bool Wrap { get; set; } = true;

    /// <summary>Best fit: a text that is too large for its box shrinks down to this size. 0 never shrinks.</summary>
    public float LeastSize { get; set; }

    /// <summary>Extra room after each character, in shares of the size: titles in capitals take 0.15.</summary>
    public float LetterSpacing { get; set; }

    /// <summary>From line to line, in heights of a line.</summary>
    public float LineSpacing { get; set; } = 1;

    /// <summary>Width of the line around each character, 0 for none.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Engine.Color.Hex("#0B0D14");

    /// <summary>How far the shadow lies from the text, y up.</summary>
    public Vector2 Shadow { get; set; }

    /// <summary>How far the shadow's edge is washed out.</summary>
    public float ShadowBlur { get; set; }

    /// <summary>Clear for no shadow.</summary>
    public Color ShadowColor { get; set; } = Engine.Color.Clear;
}

public enum FontWeight : short { Regular = 400, Medium = 500, SemiBold = 600, Bold = 700, Heavy = 800 }

public enum TextAlign : byte { Left, Center, Right }

public enum VerticalAlign : byte { Top, Middle, Bottom }
