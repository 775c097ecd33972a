using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The triangles of a laid out text, kept until something about them changes.</summary>
internal sealed class TextMesh
{
    // A text that is turned or stretched is painted in steps of this, never too small: a label that grows and shrinks
    // isn't painted anew in every frame.
    private const float ScaleStep = 1.4142135f;

    private const float LargestPixels = 400;

    /// <summary>From this size on, half a pixel between two letters doesn't show.</summary>
    private const float PixelsOfLargeText = 40;

    private const int MostQuads = 4096;

    private static readonly List<Quad> Quads = [];

    private readonly List<Section> _sections = [];
    private readonly List<(Area Area, Color Color)> _strikes = [];
    private Vertex[] _corners = [];
    private int _cornerCount;
    private (float Scale, bool Sharp, Color Tint) _builtFor;
    private bool _isBuilt;

    public void Forget() => _isBuilt = false;

    public void Draw(Batch batch, TextLayout layout, Matrix3x2 toWorld, Color tint)
    {
        var worldToPixels = batch.ToClip * ClipToPixels(World.Painter.PictureSize);
        var toPixels = toWorld * worldToPixels;
        var scale = MathF.Sqrt(Math.Abs(toPixels.GetDeterminant()));
        var size = layout.FontSize;
        if (tint.A <= 0 || !(scale * size > 0.5f)) return;

        var sharp = OnlyMoves(toWorld) && IsUpright(toPixels) && scale * size <= LargestPixels;
        if (sharp) toWorld = OntoPixels(toWorld, toPixels, worldToPixels);
        else scale = Math.Min(LargestPixels / size, MathF.Pow(ScaleStep, MathF.Ceiling(MathF.Log(scale, ScaleStep) - 0.01f)));
        if (!_isBuilt || _builtFor != (scale, sharp, tint) || HasLostPages()) Build(layout, scale, sharp, tint);

        foreach (var (page, first, end) in _sections)
        {
            page.LastUsed = World.Time.FrameNumber;
            page.Upload();
            for (var at = first; at < end; at += MostQuads * 4)
            {
                var corners = batch.Quads(page.Texture, Math.Min(MostQuads, (end - at) / 4));
                _corners.AsSpan(at, corners.Length).CopyTo(corners);
                foreach (ref var corner in corners)
                {
                    var (x, y) = (corner.Position.X, corner.Position.Y);
                    corner.Position = new Vector2(x * toWorld.M11 + y * toWorld.M21 + toWorld.M31, x * toWorld.M12 + y * toWorld.M22 + toWorld.M32);
                }
            }
        }
        foreach (var (area, color) in _strikes) batch.Fill(toWorld, area, color);
    }

    private static Matrix3x2 ClipToPixels(Vector2 picture) =>
        new(picture.X / 2, 0, 0, -picture.Y / 2, picture.X / 2, picture.Y / 2);

    private static bool OnlyMoves(in Matrix3x2 matrix) =>
        Math.Abs(matrix.M11 - 1) + Math.Abs(matrix.M22 - 1) + Math.Abs(matrix.M12) + Math.Abs(matrix.M21) < 1e-3f;

    private static bool IsUpright(in Matrix3x2 toPixels) =>
        Math.Abs(toPixels.M12) + Math.Abs(toPixels.M21) < 1e-4f && Math.Abs(toPixels.M11 + toPixels.M22) < 1e-3f;

    /// <summary>Moves a text by less than a pixel, so that its stems meet the pixels that they were painted on.</summary>
    private static Matrix3x2 OntoPixels(Matrix3x2 toWorld, in Matrix3x2 toPixels, in Matrix3x2 worldToPixels)
    {
        toWorld.M31 += (MathF.Round(toPixels.M31) - toPixels.M31) / worldToPixels.M11;
        toWorld.M32 += (MathF.Round(toPixels.M32) - toPixels.M32) / worldToPixels.M22;
        return toWorld;
    }

    private bool HasLostPages()
    {
        foreach (var section in _sections)
            if (section.Page.IsGone)
                return true;
        return false;
    }

    private void Build(TextLayout layout, float scale, bool sharp, Color tint)
    {
        _builtFor = (scale, sharp, tint);
        _isBuilt = true;
        _sections.Clear();
        _strikes.Clear();
        _cornerCount = 0;

        var style = layout.Style;
        // A text that was shrunk to fit keeps its proportions.
        var shrunk = layout.FontSize / style.Size;
        var outline = new Layer(style.OutlineColor, default, style.Outline * shrunk, 0);
        if (style.ShadowColor.A > 0)
            Add(layout, outline with { Color = style.ShadowColor, Shift = style.Shadow * shrunk, Blur = style.ShadowBlur * shrunk });
        if (style.Outline > 0) Add(layout, outline);
        Add(layout, default);
        AddStrikes(layout);
    }

    /// <summary>Adds the whole text once: as its shadow, as its outline or as itself.</summary>
    private void Add(TextLayout layout, in Layer layer)
    {
        var (scale, sharp, tint) = _builtFor;
        var text = layout.Shaped;
        Quads.Clear();
        for (var i = 0; i < text.Clusters.Length; i++)
        {
            ref readonly var cluster = ref text.Clusters[i];
            if (cluster.Face is not { } face) continue;
            var size = layout.FontSize * cluster.Scale;
            var ink = layer.Color is { } color ? color.Fade(tint.A) : InkOf(layout, cluster, tint);
            foreach (ref readonly var glyph in text.GlyphsOf(i))
            {
                var place = layout.Origins[i] + new Vector2(glyph.X, glyph.Y) * layout.FontSize + layer.Shift;
                var pixels = new Vector2(place.X, -place.Y) * scale;
                var shift = 0f;
                if (sharp)
                {
                    // A part of a pixel is painted into the glyph, so that small letters keep their distances.
                    var x = size * scale < PixelsOfLargeText ? MathF.Round(pixels.X * GlyphKey.Steps) / GlyphKey.Steps : MathF.Round(pixels.X);
                    pixels = new Vector2(MathF.Floor(x), MathF.Round(pixels.Y));
                    shift = x - pixels.X;
                }
                var key = new GlyphKey(face.Number, glyph.Id, size * scale, shift, layer.Outline * scale, layer.Blur * scale);
                var picture = World.Glyphs.Get(face, key);
                if (picture.Page is null) continue;
                var area = new Area(pixels.X + picture.Area.Left, -pixels.Y - picture.Area.Bottom, picture.Area.Width, picture.Area.Height);
                area = new Area(area.Min / scale, area.Size / scale);
                var foot = layout.Origins[i].Y;
                var height = face.CapHeight * size;
                var (top, bottom) = (ink.At((area.Max.Y - foot) / height), ink.At((area.Min.Y - foot) / height));
                if (picture.IsColored) top = bottom = layer.Color is null ? Color.White.Fade(top.A) : default;
                Quads.Add(new Quad(picture, area, Batch.Pack(top), Batch.Pack(bottom)));
            }
        }
        WriteCorners();
    }

    private static TextColor InkOf(TextLayout layout, in Cluster cluster, Color tint) =>
        layout.Shaped.Source.Spans[cluster.Span].Color is { } tagged ? tagged.Fade(tint.A) : layout.Style.Color * tint;

    /// <summary>Writes the collected quads page by page, so that each page is one section.</summary>
    private void WriteCorners()
    {
        if (_corners.Length < _cornerCount + Quads.Count * 4) Array.Resize(ref _corners, _cornerCount + Quads.Count * 4);
        var end = _cornerCount + Quads.Count * 4;
        while (_cornerCount < end)
        {
            var first = _cornerCount;
            GlyphPage? page = null;
            for (var i = 0; i < Quads.Count; i++)
            {
                var quad = Quads[i];
                page ??= quad.Picture.Page;
                if (page is null || quad.Picture.Page != page) continue;
                var (min, max) = (quad.Area.Min, quad.Area.Max);
                var part = quad.Picture.Part;
                _corners[_cornerCount++] = new Vertex(min, new Vector2(part.Min.X, part.Max.Y), quad.Bottom, 0);
                _corners[_cornerCount++] = new Vertex(new Vector2(max.X, min.Y), part.Max, quad.Bottom, 0);
                _corners[_cornerCount++] = new Vertex(max, new Vector2(part.Max.X, part.Min.Y), quad.Top, 0);
                _corners[_cornerCount++] = new Vertex(new Vector2(min.X, max.Y), part.Min, quad.Top, 0);
                Quads[i] = default;
            }
            _sections.Add(new Section(page!, first, _cornerCount));
        }
    }

    private void AddStrikes(TextLayout layout)
    {
        var clusters = layout.Shaped.Clusters;
        for (var i = 0; i < clusters.Length; i++)
        {
            if (!clusters[i].IsStruck) continue;
            var size = layout.FontSize * clusters[i].Scale;
            var area = new Area(layout.Origins[i] + new Vector2(0, size * 0.31f), new Vector2(clusters[i].Advance * layout.FontSize, size * 0.07f));
            _strikes.Add((area, InkOf(layout, clusters[i], _builtFor.Tint).Top));
        }
    }

    /// <summary>One painting of the whole text. Without a colour it is the text itself, in its own.</summary>
    private readonly record struct Layer(Color? Color, Vector2 Shift, float Outline, float Blur);

    private readonly record struct Quad(GlyphPicture Picture, Area Area, uint Top, uint Bottom);

    private readonly record struct Section(GlyphPage Page, int First, int End);
}
