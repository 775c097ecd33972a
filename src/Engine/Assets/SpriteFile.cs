using System.Globalization;
using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>
/// A sprite drawn as SVG. Size, pivot and border are read from its first element at once; the drawing itself when it
/// is painted. <c>data-pivot="0.5 0"</c> counts from the lower left, <c>data-border</c> is left, bottom, right, top or
/// one number for all.
/// </summary>
internal static class SpriteFile
{
    public static Sprite Load(Atlas atlas, string name, string file, string fullPath)
    {
        var sprite = Read(name, file, fullPath);
        return atlas.Add(sprite, canvas => Paint(canvas, file, fullPath, sprite.Size));
    }

    private static Sprite Read(string name, string file, string fullPath)
    {
        try
        {
            using var reader = XmlReader.Create(fullPath, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
            reader.MoveToContent();
            if (reader.LocalName != "svg") throw new ContentException(file, 1, "it doesn't begin with <svg>");
            return new Sprite(name, Size(reader, file))
            {
                Pivot = Numbers(reader, "data-pivot", file) switch
                {
                    [] => new Vector2(0.5f),
                    [var x, var y] => new Vector2(x, y),
                    _ => throw new ContentException(file, 1, "data-pivot needs two numbers"),
                },
                Border = Numbers(reader, "data-border", file) switch
                {
                    [] => default,
                    [var all] => new Vector4(all),
                    [var left, var bottom, var right, var top] => new Vector4(left, bottom, right, top),
                    _ => throw new ContentException(file, 1, "data-border needs one number or four"),
                },
            };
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
        var width = Numbers(reader, "width", file);
        var height = Numbers(reader, "height", file);
        if (width is [var w] && height is [var h]) return new Vector2(w, h);
        return Numbers(reader, "viewBox", file) is [_, _, var viewWidth, var viewHeight]
            ? new Vector2(viewWidth, viewHeight)
            : throw new ContentException(file, 1, "it names neither width and height nor a viewBox");
    }

    private static float[] Numbers(XmlReader reader, string attribute, string file)
    {
        var text = reader.GetAttribute(attribute) ?? "";
        var parts = text.Replace("px", "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw new ContentException(file, ((IXmlLineInfo)reader).LineNumber, $"\"{text}\" is no {attribute}");
        return numbers;
    }
}
