/*
 * Works out the area that a part's shapes cover from their attributes alone, and reads the
 * transforms of the drawing. Rig passes it the ink elements of a part together with the rig's
 * definitions. For each element, the outline is measured first, then widened by stroke and blur,
 * and finally mapped through the element's transform. Groups and references recurse into the same
 * steps, so every level returns its bounds in the space of its parent. No state is kept between
 * calls.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Calculates the bounds of SVG shapes without rasterising them. They may be slightly too large.</summary>
internal static partial class SvgBounds
{
    /// <summary>Bounds of several elements together; empty if they draw nothing.</summary>
    public static Area Of(IEnumerable<XElement> elements, XElement? definitions)
    {
        // The empty rectangle stands for "nothing yet". Merging it, or an empty shape, into the
        // union would pull the origin into the bounds.
        var union = SKRect.Empty;
        foreach (var element in elements)
        {
            var bounds = Of(element, definitions);
            if (!bounds.IsEmpty) union = union.IsEmpty ? bounds : SKRect.Union(union, bounds);
        }
        return new Area(union.Left, union.Top, union.Width, union.Height);
    }

    /// <summary>Parses a <c>transform</c> attribute. The last step of the text is applied first.</summary>
    public static Matrix3x2 ParseTransform(string? text)
    {
        var matrix = Matrix3x2.Identity;
        foreach (Match step in TransformSteps().Matches(text ?? ""))
        {
            var n = step.Groups[2].Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
                .Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            // Vectors are rows here, so multiplying each step from the left applies later steps
            // first: "translate(10,0) scale(2)" takes (1,0) to (2,0), then to (12,0). A single
            // scale number serves both axes.
            matrix = step.Groups[1].Value switch
            {
                "translate" => Matrix3x2.CreateTranslation(n[0], n.Length > 1 ? n[1] : 0),
                "rotate" => Matrix3x2.CreateRotation(n[0] * (MathF.PI / 180), n.Length > 2 ? new Vector2(n[1], n[2]) : default),
                "scale" => Matrix3x2.CreateScale(n[0], n[^1]),
                "matrix" => new Matrix3x2(n[0], n[1], n[2], n[3], n[4], n[5]),
                _ => Matrix3x2.Identity,
            } * matrix;
        }
        return matrix;
    }

    private static SKRect Of(XElement element, XElement? definitions)
    {
        var area = ShapeBounds(element, definitions);
        if (area.IsEmpty) return area;
        // Half of a stroke lies outside the outline, so a width of 4 adds 2 on each side.
        var halfStroke = ReadNumber(element, "stroke-width", 1) / 2;
        if ((string?)element.Attribute("stroke") is not (null or "none")) area.Inflate(halfStroke, halfStroke);
        if ((string?)element.Attribute("filter") is { } filter) AddBlur(ref area, filter, definitions);
        // The transform comes last because stroke and blur are measured in the element's own space
        // and must be scaled with it.
        var m = ParseTransform((string?)element.Attribute("transform"));
        // SKMatrix works with column vectors, so M21 and M12 swap places. A rotated rectangle
        // yields the upright box around it.
        return new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1).MapRect(area);
    }

    private static SKRect ShapeBounds(XElement element, XElement? definitions)
    {
        switch (element.Name.LocalName)
        {
            case "path":
                // Path data that can't be parsed gives null, which counts as drawing nothing.
                using (var path = SKPath.ParseSvgPathData((string?)element.Attribute("d") ?? ""))
                    return path?.TightBounds ?? SKRect.Empty;
            case "circle" or "ellipse":
                var radius = ReadNumber(element, "r", 0);
                var (x, y) = (ReadNumber(element, "cx", 0), ReadNumber(element, "cy", 0));
                // The radius r is the fallback for both axes, so circles and ellipses share this
                // code.
                var (rx, ry) = (ReadNumber(element, "rx", radius), ReadNumber(element, "ry", radius));
                return new SKRect(x - rx, y - ry, x + rx, y + ry);
            case "rect":
                return SKRect.Create(ReadNumber(element, "x", 0), ReadNumber(element, "y", 0), ReadNumber(element, "width", 0),
                    ReadNumber(element, "height", 0));
            case "g":
                // The children's transforms are already included; the group's own is applied by
                // the caller.
                var content = Of(element.Elements(), definitions);
                return SKRect.Create(content.Min.X, content.Min.Y, content.Width, content.Height);
            case "use" when FindDefinition((string?)element.Attribute("href"), definitions) is { } used:
                return Of(used, definitions);
            default:
                return SKRect.Empty;
        }
    }

    /// <summary>Adds the extent of a blur: three times its standard deviation.</summary>
    private static void AddBlur(ref SKRect area, string filter, XElement? definitions)
    {
        // "url(#soft)" becomes "#soft", and the filter's first child supplies the deviation: 2
        // widens each side by 6. Without a match, nothing is added.
        var blur = FindDefinition(filter.Replace("url(", "").TrimEnd(')'), definitions)?.Elements().FirstOrDefault();
        var spread = blur is null ? 0 : 3 * ReadNumber(blur, "stdDeviation", 0);
        area.Inflate(spread, spread);
    }

    /// <summary>
    /// The reference includes its "#". A null reference matches nothing.
    /// </summary>
    private static XElement? FindDefinition(string? reference, XElement? definitions) =>
        definitions?.Elements().FirstOrDefault(e => "#" + (string?)e.Attribute("id") == reference);

    /// <summary>
    /// A missing or unreadable number gives the fallback instead of an error.
    /// </summary>
    private static float ReadNumber(XElement element, string attribute, float fallback) =>
        float.TryParse((string?)element.Attribute(attribute), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    [GeneratedRegex(@"(\w+)\(([^)]*)\)")]
    private static partial Regex TransformSteps();
}
