using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Vertices of a laid out text, cached until something changes.</summary>
internal sealed class TextMesh
{
    // Rotated or scaled text is rasterised in scale steps of this factor, rounded up. So a label that grows and
    // shrinks isn't rasterised again in every frame.
    private const float ScaleStep = 1.4142135f;

    private const float MaxFontPixels = 400;

    /// <summary>Font size in pixels above which glyphs need no subpixel offset: half a pixel between two letters isn't noticeable.</summary>
    private const float MaxSubpixelSize = 40;

    private const int MaxQuads = 4096;

    private static readonly List<Quad> Quads = [];

    private readonly List<Section> _sections = [];
    private readonly List<(Area Area, Color Color)> _strikethroughLines = [];
    private Vertex[] _vertices = [];
    private int _vertexCount;
    private (float Scale, bool IsPixelAligned, Color Tint) _builtFor;
    private bool _isBuilt;

    /// <summary>Frame in which the text was last drawn, where, in pixels, and whether it had moved by a fraction of a pixel.</summary>
    private (long Frame, Vector2 Position, bool HasMoved) _lastDraw;

    public void Invalidate() => _isBuilt = false;

    public void Draw(Batch batch, TextLayout layout, Matrix3x2 toWorld, Color tint)
    {
        var worldToPixels = batch.ToClipSpace * ClipToPixels(World.Painter.RenderSize);
        var toPixels = toWorld * worldToPixels;
        var scale = MathF.Sqrt(Math.Abs(toPixels.GetDeterminant()));
        var size = layout.FontSize;
        if (tint.A <= 0 || !(scale * size > 0.5f)) return;

        var isPixelAligned = IsTranslation(toWorld) && IsUpright(toPixels) && scale * size <= MaxFontPixels;
        if (isPixelAligned) toWorld = SnapToPixels(toWorld, toPixels.Translation, worldToPixels);
        else scale = Math.Min(MaxFontPixels / size, MathF.Pow(ScaleStep, MathF.Ceiling(MathF.Log(scale, ScaleStep) - 0.01f)));
        if (!_isBuilt || _builtFor != (scale, isPixelAligned, tint) || HasReleasedPages()) Build(layout, scale, isPixelAligned, tint);

        foreach (var (page, firstVertexIndex, end) in _sections)
        {
            page.LastUsedFrame = World.Time.FrameNumber;
            page.Upload();
            for (var start = firstVertexIndex; start < end; start += MaxQuads * 4)
            {
                var vertices = batch.ReserveQuads(page.Texture, Math.Min(MaxQuads, (end - start) / 4));
                _vertices.AsSpan(start, vertices.Length).CopyTo(vertices);
                foreach (ref var vertex in vertices)
                {
                    var (x, y) = (vertex.Position.X, vertex.Position.Y);
                    vertex.Position = new Vector2(x * toWorld.M11 + y * toWorld.M21 + toWorld.M31, x * toWorld.M12 + y * toWorld.M22 + toWorld.M32);
                }
            }
        }
        foreach (var (area, color) in _strikethroughLines) batch.Fill(toWorld, area, color);
    }

    private static Matrix3x2 ClipToPixels(Vector2 image) =>
        new(image.X / 2, 0, 0, -image.Y / 2, image.X / 2, image.Y / 2);

    private static bool IsTranslation(in Matrix3x2 matrix) =>
        Math.Abs(matrix.M11 - 1) + Math.Abs(matrix.M22 - 1) + Math.Abs(matrix.M12) + Math.Abs(matrix.M21) < 1e-3f;

    private static bool IsUpright(in Matrix3x2 toPixels) =>
        Math.Abs(toPixels.M12) + Math.Abs(toPixels.M21) < 1e-4f && Math.Abs(toPixels.M11 + toPixels.M22) < 1e-3f;

    /// <summary>
    /// Moves a text by less than a pixel, to align its glyphs with the pixel grid. Not while it moves by fractions of a
    /// pixel: it would tremble on a button or image that moves evenly.
    /// </summary>
    private Matrix3x2 SnapToPixels(Matrix3x2 toWorld, Vector2 position, in Matrix3x2 worldToPixels)
    {
        const float tolerance = 0.01f;
        var (frame, movement) = (World.Time.FrameNumber, position - _lastDraw.Position);
        // On a slow machine, not every frame is drawn.
        var hasMoved = frame - _lastDraw.Frame <= World.MaxCatchUpFrames && Vector2.Distance(movement, Vector2.Round(movement)) > tolerance;
        // A single movement is a new layout, for example of the texts beside a clock in every second.
        var isMovingEvenly = hasMoved && _lastDraw.HasMoved;
        _lastDraw = (frame, position, hasMoved);
        if (isMovingEvenly) return toWorld;
        // Many texts are centred between two pixels. The tolerance keeps rounding errors from moving them up and down.
        var offset = Floor(position + new Vector2(0.5f + tolerance)) - position;
        toWorld.M31 += offset.X / worldToPixels.M11;
        toWorld.M32 += offset.Y / worldToPixels.M22;
        return toWorld;

        static Vector2 Floor(Vector2 value) => new(MathF.Floor(value.X), MathF.Floor(value.Y));
    }

    private bool HasReleasedPages()
    {
        foreach (var section in _sections)
            if (section.Page.IsReleased)
                return true;
        return false;
    }

    private void Build(TextLayout layout, float scale, bool isPixelAligned, Color tint)
    {
        _builtFor = (scale, isPixelAligned, tint);
        _isBuilt = true;
        _sections.Clear();
        _strikethroughLines.Clear();
        _vertexCount = 0;

        var style = layout.Style;
        // Outline and shadow are reduced with the font size.
        var fontScale = layout.FontSize / style.Size;
        var outline = new Layer(style.OutlineColor, default, style.Outline * fontScale, 0);
        if (style.Shadow != default || style.ShadowBlur > 0)
            Add(layout, outline with { Color = style.ShadowColor, Offset = style.Shadow * fontScale, Blur = style.ShadowBlur * fontScale });
        if (style.Outline > 0) Add(layout, outline);
        Add(layout, default);
        AddStrikethroughLines(layout);
    }

    /// <summary>Adds one layer of the whole text: its shadow, its outline or the text itself.</summary>
    private void Add(TextLayout layout, in Layer layer)
    {
        var (scale, isPixelAligned, tint) = _builtFor;
        var text = layout.Shaped;
        Quads.Clear();
        for (var i = 0; i < text.Clusters.Length; i++)
        {
            ref readonly var cluster = ref text.Clusters[i];
            if (cluster.Face is not { } face) continue;
            var size = layout.FontSize * cluster.Scale;
            var textColor = layer.Color is { } color ? color.Fade(tint.A) : ColorOf(layout, cluster, tint);
            foreach (ref readonly var glyph in text.GlyphsOf(i))
            {
                var position = layout.Origins[i] + new Vector2(glyph.X, glyph.Y) * layout.FontSize + layer.Offset;
                var pixels = new Vector2(position.X, -position.Y) * scale;
                var subpixelOffset = 0f;
                if (isPixelAligned)
                {
                    // Small glyphs are rasterised with a subpixel offset, so that the letters keep their distances.
                    var x = size * scale < MaxSubpixelSize ? MathF.Round(pixels.X * GlyphKey.StepsPerPixel) / GlyphKey.StepsPerPixel : MathF.Round(pixels.X);
                    pixels = new Vector2(MathF.Floor(x), MathF.Round(pixels.Y));
                    subpixelOffset = x - pixels.X;
                }
                var key = new GlyphKey(face.Id, glyph.Id, size * scale, subpixelOffset, layer.Outline * scale, layer.Blur * scale);
                var image = World.Glyphs.Get(face, key);
                if (image.Page is null) continue;
                var area = new Area(pixels.X + image.Area.Left, -pixels.Y - image.Area.Bottom, image.Area.Width, image.Area.Height);
                area = new Area(area.Min / scale, area.Size / scale);
                var baseline = layout.Origins[i].Y;
                var height = face.CapHeight * size;
                var (top, bottom) = (textColor.At((area.Max.Y - baseline) / height), textColor.At((area.Min.Y - baseline) / height));
                if (image.IsColored) top = bottom = layer.Color is null ? Color.White.Fade(top.A) : default;
                Quads.Add(new Quad(image, area, Batch.Pack(top), Batch.Pack(bottom)));
            }
        }
        WriteVertices();
    }

    private static TextColor ColorOf(TextLayout layout, in Cluster cluster, Color tint) =>
        layout.Shaped.Source.Spans[cluster.SpanIndex].Color is { } tagged ? tagged.Fade(tint.A) : layout.Style.Color * tint;

    /// <summary>Writes the collected quads page by page, so that each page is one section.</summary>
    private void WriteVertices()
    {
        if (_vertices.Length < _vertexCount + Quads.Count * 4) Array.Resize(ref _vertices, _vertexCount + Quads.Count * 4);
        var end = _vertexCount + Quads.Count * 4;
        while (_vertexCount < end)
        {
            var firstVertexIndex = _vertexCount;
            GlyphPage? page = null;
            for (var i = 0; i < Quads.Count; i++)
            {
                var quad = Quads[i];
                page ??= quad.Image.Page;
                if (page is null || quad.Image.Page != page) continue;
                var (min, max) = (quad.Area.Min, quad.Area.Max);
                var uv = quad.Image.UvArea;
                _vertices[_vertexCount++] = new Vertex(min, new Vector2(uv.Min.X, uv.Max.Y), quad.BottomColor, 0);
                _vertices[_vertexCount++] = new Vertex(new Vector2(max.X, min.Y), uv.Max, quad.BottomColor, 0);
                _vertices[_vertexCount++] = new Vertex(max, new Vector2(uv.Max.X, uv.Min.Y), quad.TopColor, 0);
                _vertices[_vertexCount++] = new Vertex(new Vector2(min.X, max.Y), uv.Min, quad.TopColor, 0);
                Quads[i] = default;
            }
            _sections.Add(new Section(page!, firstVertexIndex, _vertexCount));
        }
    }

    private void AddStrikethroughLines(TextLayout layout)
    {
        var clusters = layout.Shaped.Clusters;
        for (var i = 0; i < clusters.Length; i++)
        {
            if (!clusters[i].IsStruckThrough) continue;
            var size = layout.FontSize * clusters[i].Scale;
            var area = new Area(layout.Origins[i] + new Vector2(0, size * 0.31f), new Vector2(clusters[i].Advance * layout.FontSize, size * 0.07f));
            _strikethroughLines.Add((area, ColorOf(layout, clusters[i], _builtFor.Tint).Top));
        }
    }

    /// <summary>A layer of the text. Without a colour, it's the text itself in its own colours.</summary>
    private readonly record struct Layer(Color? Color, Vector2 Offset, float Outline, float Blur);

    private readonly record struct Quad(GlyphImage Image, Area Area, uint TopColor, uint BottomColor);

    /// <summary>A range of vertices whose glyphs are on the same page.</summary>
    private readonly record struct Section(GlyphPage Page, int FirstVertexIndex, int EndVertexIndex);
}
