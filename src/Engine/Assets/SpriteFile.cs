using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>
/// Loads a sprite from an SVG file. Size, pivot and border are read from the root element immediately, the rest when
/// the sprite is rasterised. <c>data-pivot="0.5 0"</c> is relative to the lower left. <c>data-border</c> (for
/// nine-slicing) and <c>data-margin</c> (space for shadow and glow) are left, bottom, right, top, or one number for
/// all. <c>data-density="0.5"</c> halves the resolution, for soft images.
/// </summary>
internal static class SpriteFile
{
    /// <summary>Extra space on each side of a magnified sprite, as a fraction of its size.</summary>
    private const float OverflowFraction = 0.2f;

    /// <param name="magnification">
    /// Factor for the resolution. Above 1, the sprite includes graphics beyond the edge of the SVG file: cropping them
    /// is invisible in a small icon, but not in a large one.
    /// </param>
    public static SpriteSource Load(string name, string file, string fullPath, float magnification)
    {
        var (original, density) = Read(name, file, fullPath);
        var overflow = magnification > 1 ? original.Size * OverflowFraction : Vector2.Zero;
        var size = original.Size + 2 * overflow;
        var sprite = magnification == 1 ? original : new Sprite(name, size)
        {
            Pivot = (original.Pivot * original.Size + overflow) / size,
            Margin = original.Margin + new Vector4(overflow, overflow.X, overflow.Y),
        };
        return new SpriteSource(sprite, magnification * density, canvas =>
        {
            canvas.Translate(overflow.X, overflow.Y);
            Draw(canvas, file, fullPath, original.Size);
        }, fullPath);
    }

    private static (Sprite, float Density) Read(string name, string file, string fullPath)
    {
        try
        {
            using var reader = XmlReader.Create(fullPath, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
            reader.MoveToContent();
            if (reader.LocalName != "svg") throw CreateError(reader, file, "it doesn't begin with <svg>");
            var density = ReadNumbers(reader, "data-density", file) is [var value] ? value : 1;
            return (new Sprite(name, ReadSize(reader, file))
            {
                Pivot = ReadNumbers(reader, "data-pivot", file) switch
                {
                    [] => new Vector2(0.5f),
                    [var x, var y] => new Vector2(x, y),
                    _ => throw CreateError(reader, file, "data-pivot needs two numbers"),
                },
                Border = ReadSides(reader, "data-border", file),
                Margin = ReadSides(reader, "data-margin", file),
            }, density);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error);
        }
    }

    /// <summary>Draws the SVG file, scaled to a size.</summary>
    private static void Draw(SKCanvas canvas, string file, string fullPath, Vector2 size)
    {
        using var svg = new SKSvg();
        var picture = Load(svg, file, fullPath);
        var bounds = picture.CullRect;
        canvas.Scale(size.X / bounds.Width, size.Y / bounds.Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
    }

    private static SKPicture Load(SKSvg svg, string file, string fullPath)
    {
        try
        {
            return svg.Load(fullPath) ?? throw new ContentException(file, 0, "it holds no drawing");
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error);
        }
    }

    private static Vector2 ReadSize(XmlReader reader, string file)
    {
        var size = (ReadNumbers(reader, "width", file), ReadNumbers(reader, "height", file), ReadNumbers(reader, "viewBox", file)) switch
        {
            ([var width], [var height], _) => new Vector2(width, height),
            (_, _, [_, _, var width, var height]) => new Vector2(width, height),
            _ => throw CreateError(reader, file, "it names neither width and height nor a viewBox"),
        };
        return size.X > 0 && size.Y > 0 ? size : throw CreateError(reader, file, "it has no size");
    }

    private static Vector4 ReadSides(XmlReader reader, string attribute, string file) => ReadNumbers(reader, attribute, file) switch
    {
        [] => default,
        [var all] => new Vector4(all),
        [var left, var bottom, var right, var top] => new Vector4(left, bottom, right, top),
        _ => throw CreateError(reader, file, $"{attribute} needs one number or four"),
    };

    private static float[] ReadNumbers(XmlReader reader, string attribute, string file)
    {
        var text = reader.GetAttribute(attribute) ?? "";
        return Literals.ParseNumbers(text.Replace("px", "").Replace(',', ' ')) ?? throw CreateError(reader, file, $"\"{text}\" is no {attribute}");
    }

    private static ContentException CreateError(XmlReader reader, string file, string problem) =>
        new(file, ((IXmlLineInfo)reader).LineNumber, problem);
}
