using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>RGBA colour with straight (not premultiplied) alpha. Components range from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Transparent = new(1, 1, 1, 0);

    public static Color Lerp(Color from, Color to, float amount) =>
        new(Vector4.Lerp(from.AsVector(), to.AsVector(), Math.Clamp(amount, 0, 1)));

    private Color(Vector4 v) : this(v.X, v.Y, v.Z, v.W) { }

    public static Color operator *(Color a, Color b) => new(a.AsVector() * b.AsVector());

    /// <summary>Returns the colour with its alpha multiplied by a factor.</summary>
    public Color Fade(float alphaFactor) => this with { A = A * alphaFactor };

    public Vector4 AsVector() => new(R, G, B, A);

    /// <summary>Packed into 32 bits for vertices, with red in the lowest byte.</summary>
    public uint Packed => ToByte(R) | ToByte(G) << 8 | ToByte(B) << 16 | ToByte(A) << 24;

    /// <summary>Reads "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA". The # is optional.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        text = text.Trim().TrimStart('#');
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;
        switch (text.Length)
        {
            case 3:
                color = new Color((bits >> 8) / 15f, (bits >> 4 & 15) / 15f, (bits & 15) / 15f);
                return true;
            case 4:
                color = new Color((bits >> 12) / 15f, (bits >> 8 & 15) / 15f, (bits >> 4 & 15) / 15f, (bits & 15) / 15f);
                return true;
            case 6:
                color = FromBytes(bits << 8 | 255);
                return true;
            case 8:
                color = FromBytes(bits);
                return true;
            default:
                return false;
        }
    }

    /// <summary>"#RRGGBB", or "#RRGGBBAA" for a translucent colour.</summary>
    public override string ToString() => A < 1 ? $"#{ToByte(R):X2}{ToByte(G):X2}{ToByte(B):X2}{ToByte(A):X2}" : $"#{ToByte(R):X2}{ToByte(G):X2}{ToByte(B):X2}";

    /// <summary>Parses a colour constant. Throws if it's invalid.</summary>
    public static Color Hex(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour");

    private static Color FromBytes(uint rgba) =>
        new((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);

    private static uint ToByte(float component) => (uint)(Math.Clamp(component, 0, 1) * 255 + 0.5f);
}
