using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>
/// A sprite drawn as SVG. Size, pivot and border are read from its first element at once; the drawing itself when it
/// is painted. <c>data-pivot="0.5 0"</c> counts from the lower left, <c>data-border</c> is left, bottom, right, top or
/// one number for all, and so is <c>data-margin</c>: what only shadow and glow need. With <c>data-density="0.5"</c> it
/// is painted with half the pixels each way: enough for what is soft all over.
/// </summary>
internal static class SpriteFile
{
    /// <summary>As a share of its size.</summary>
    private const float OverTheEdge = 0.2f;

    /// <param name="times">
    /// How much larger than drawn it will stand. It is painted that fine, with what reaches over its edge: a cut that
    /// nobody sees in a small icon spoils a large one.
    /// </param>
    public static Sprite Load(Atlas atlas, string name, string file, string fullPath, float times)
    {
        var (drawn, density) = Read(name, file, fullPath);
        var over = times > 1 ? drawn.Size * OverTheEdge : Vector2.Zero;
        var size = drawn.Size + 2 * over;
        var sprite = times == 1 ? drawn : new Sprite(name, size)
        {
            Pivot = (drawn.Pivot * drawn.Size + over) / size,
            Margin = drawn.Margin + new Vector4(over, over.X, over.Y),
        };
        return atlas.Add(sprite, canvas =>
        {
            canvas.Translate(over.X, over.Y);
            Paint(canvas, file, fullPath, drawn.Size);
        }, times * density, fullPath);
    }

    private static (Sprite, float Density) Read(string name, string file, string fullPath)
    {
        try
        {
            using var reader = XmlReader.Create(fullPath, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
            reader.MoveToContent();
            if (reader.LocalName != "svg") throw Mistake(reader, file, "it doesn't begin with <svg>");
            var density = Numbers(reader, "data-density", file) is [var share] ? share : 1;
            return (new Sprite(name, Size(reader, file))
            {
                Pivot = Numbers(reader, "data-pivot", file) switch
                {
                    [] => new Vector2(0.5f),
                    [var x, var y] => new Vector2(x, y),
                    _ => throw Mistake(reader, file, "data-pivot needs two numbers"),
                },
                Border = Sides(reader, "data-border", file),
                Margin = Sides(reader, "data-margin", file),
            }, density);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error);
        }
    }

    /// <summary>Draws the whole file over an area.</summary>
    private static void Paint(SKCanvas canvas, string file, string fullPath, Vector2 size)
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

    private static Vector2 Size(XmlReader reader, string file)
    {
        var size = (Numbers(reader, "width", file), Numbers(reader, "height", file), Numbers(reader, "viewBox", file)) switch
        {
            ([var width], [var height], _) => new Vector2(width, height),
            (_, _, [_, _, var width, var height]) => new Vector2(width, height),
            _ => throw Mistake(reader, file, "it names neither width and height nor a viewBox"),
        };
        return size.X > 0 && size.Y > 0 ? size : throw Mistake(reader, file, "it has no size");
    }

    private static Vector4 Sides(XmlReader reader, string attribute, string file) => Numbers(reader, attribute, file) switch
    {
        [] => default,
        [var all] => new Vector4(all),
        [var left, var bottom, var right, var top] => new Vector4(left, bottom, right, top),
        _ => throw Mistake(reader, file, $"{attribute} needs one number or four"),
    };

    private static float[] Numbers(XmlReader reader, string attribute, string file)
    {
        var text = reader.GetAttribute(attribute) ?? "";
        return Literals.Numbers(text.Replace("px", "").Replace(',', ' ')) ?? throw Mistake(reader, file, $"\"{text}\" is no {attribute}");
    }

    private static ContentException Mistake(XmlReader reader, string file, string problem) =>
        new(file, ((IXmlLineInfo)reader).LineNumber, problem);
}
