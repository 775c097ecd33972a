using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collects triangles and submits them in as few draw calls as texture, material, clipping and mask allow. Colours are
/// premultiplied as they are added, so that additive and normal sprites share a call.
/// </summary>
public sealed class Batch(IGraphics graphics)
{
    /// <summary>Indices have 16 bits.</summary>
    private const int MaxVertices = 1 << 16;

    private readonly Vertex[] _vertices = new Vertex[MaxVertices];
    private readonly ushort[] _indices = new ushort[MaxVertices * 3];
    private DrawCall[] _calls = new DrawCall[256];
    private int _vertexCount;
    private int _indexCount;
    private int _callCount;

    private Matrix3x2 _toClipSpace = Matrix3x2.Identity;
    private Area _cameraView;
    private Vector2 _visibleMin;
    private Vector2 _visibleMax;

    private Texture? _texture;
    private Material? _material;
    private Area? _clip;
    private Mask? _mask;
    private Area _uvArea = new(0, 0, 1, 1);
    private bool _stateChanged = true;

    private Texture FallbackWhiteTexture => field ??= CreateWhiteTexture(graphics);

    /// <summary>Clipping rectangle of the next triangles, in world space; null for none.</summary>
    public Area? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value) return;
            _clip = value;
            _stateChanged = true;
            SetVisibleArea(value is { } clip ? _cameraView.Intersect(clip) : _cameraView);
        }
    }

    /// <summary>Material of the next triangles; null for the default shader.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            if (ReferenceEquals(_material, value)) return;
            _material = value;
            _stateChanged = true;
        }
    }

    /// <summary>Mask of the next triangles; null for none.</summary>
    public Mask? Mask
    {
        get => _mask;
        set
        {
            if (_mask is null && value is null) return;
            _mask = value;
            _stateChanged = true;
        }
    }

    /// <summary>
    /// UV rectangle of the current sprite on its texture. Must be set before the sprite is drawn if its material's
    /// shader uses positions within the sprite.
    /// </summary>
    public Area UvArea
    {
        get => _uvArea;
        set
        {
            if (_uvArea == value) return;
            _uvArea = value;
            if (_material is { ShaderText.UsesUvArea: true }) _stateChanged = true;
        }
    }

    /// <summary>Visible rectangle in world space: the camera's view, clipped.</summary>
    public Area View => Area.Between(_visibleMin, _visibleMax);

    /// <summary>Projection from world space to clip space (−1…1, y up).</summary>
    internal Matrix3x2 ToClipSpace => _toClipSpace;

    /// <summary>
    /// Draws a rectangle with a texture. <paramref name="uv"/> is the part of the texture to show (0 to 1, y down),
    /// <paramref name="area"/> the rectangle in the object's space, and <paramref name="toWorld"/> the transform from
    /// there to world space.
    /// </summary>
    public void DrawQuad(Texture texture, Area uv, in Matrix3x2 toWorld, Area area, Color tint, Color darkTint = default, Blend blend = Blend.Normal) =>
        DrawQuad(texture, uv, toWorld, area, Pack(tint, blend), PackDark(darkTint, tint.A));

    /// <summary>Overload for packed colours, so that many quads of one colour pack it only once.</summary>
    public void DrawQuad(Texture texture, Area uv, in Matrix3x2 toWorld, Area area, uint color, uint darkTint = 0)
    {
        // Many elements are fully transparent and only receive touches. A material may still draw something there.
        if ((color | darkTint) == 0 && _material is null) return;
        var corner = Vector2.Transform(area.Min, toWorld);
        var right = new Vector2(toWorld.M11, toWorld.M12) * area.Width;
        var up = new Vector2(toWorld.M21, toWorld.M22) * area.Height;
        var lowest = corner + Vector2.Min(right, Vector2.Zero) + Vector2.Min(up, Vector2.Zero);
        var highest = corner + Vector2.Max(right, Vector2.Zero) + Vector2.Max(up, Vector2.Zero);
        if (highest.X < _visibleMin.X || highest.Y < _visibleMin.Y || lowest.X > _visibleMax.X || lowest.Y > _visibleMax.Y) return;

        var destination = ReserveQuads(texture, 1);
        var (min, max) = (uv.Min, uv.Max);
        destination[0] = new Vertex(corner, new Vector2(min.X, max.Y), color, darkTint);
        destination[1] = new Vertex(corner + right, max, color, darkTint);
        destination[2] = new Vertex(corner + right + up, new Vector2(max.X, min.Y), color, darkTint);
        destination[3] = new Vertex(corner + up, min, color, darkTint);
    }

    /// <summary>Fills a rectangle with one colour.</summary>
    public void Fill(in Matrix3x2 toWorld, Area area, Color color, Blend blend = Blend.Normal)
    {
        var texture = GetWhiteTexture(out var whiteUv);
        DrawQuad(texture, new Area(whiteUv, Vector2.Zero), toWorld, area, Pack(color, blend));
    }

    /// <summary>
    /// Returns a texture with a white pixel, and the UV coordinates of that pixel, for drawing plain colours. If the
    /// current texture has such a pixel, it's used, which saves a draw call.
    /// </summary>
    public Texture GetWhiteTexture(out Vector2 whiteUv)
    {
        var texture = _texture?.WhitePixelUv is null ? FallbackWhiteTexture : _texture;
        whiteUv = texture.WhitePixelUv!.Value;
        return texture;
    }

    /// <summary>Draws any triangles: three indices each, vertices in world units, colours packed by <see cref="Pack"/>.</summary>
    public void DrawTriangles(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices)
    {
        var firstVertexIndex = Reserve(texture, vertices.Length, indices.Length);
        vertices.CopyTo(_vertices.AsSpan(firstVertexIndex));
        var destination = _indices.AsSpan(_indexCount - indices.Length, indices.Length);
        for (var i = 0; i < destination.Length; i++) destination[i] = (ushort)(indices[i] + firstVertexIndex);
    }

    /// <summary>
    /// Reserves quads to be written in place, four vertices each: lower left, lower right, upper right, upper left. At
    /// most 16,384 at once; every vertex has to be written.
    /// </summary>
    public Span<Vertex> ReserveQuads(Texture texture, int count)
    {
        var firstVertexIndex = Reserve(texture, count * 4, count * 6);
        var corner = firstVertexIndex;
        for (var i = _indexCount - count * 6; i < _indexCount; i += 6, corner += 4)
        {
            var destination = _indices.AsSpan(i, 6);
            destination[5] = (ushort)(corner + 3);
            destination[0] = destination[3] = (ushort)corner;
            destination[1] = (ushort)(corner + 1);
            destination[2] = destination[4] = (ushort)(corner + 2);
        }
        return _vertices.AsSpan(firstVertexIndex, count * 4);
    }

    /// <summary>Reserves the vertices of a grid mesh, to be written in place column by column, each from its first row to its last.</summary>
    public Span<Vertex> ReserveGrid(Texture texture, int columns, int rows)
    {
        var firstVertexIndex = Reserve(texture, columns * rows, (columns - 1) * (rows - 1) * 6);
        var destination = _indices.AsSpan(0, _indexCount)[^((columns - 1) * (rows - 1) * 6)..];
        for (var column = 0; column < columns - 1; column++)
        {
            for (var row = 0; row < rows - 1; row++, destination = destination[6..])
            {
                var corner = firstVertexIndex + column * rows + row;
                destination[0] = destination[3] = (ushort)corner;
                destination[1] = (ushort)(corner + rows);
                destination[2] = destination[4] = (ushort)(corner + rows + 1);
                destination[5] = (ushort)(corner + 1);
            }
        }
        return _vertices.AsSpan(firstVertexIndex, columns * rows);
    }

    /// <summary>Packs a colour for a vertex: premultiplied, with alpha 0 for additive blending.</summary>
    public static uint Pack(Color color, Blend blend = Blend.Normal) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, blend == Blend.Additive ? 0 : color.A).Packed;

    /// <summary>
    /// Packs the dark tint of a vertex, which colours the dark parts of the texture (two-colour tinting). Premultiplied
    /// by the alpha of the normal tint.
    /// </summary>
    public static uint PackDark(Color darkTint, float alpha) =>
        darkTint == default ? 0 : new Color(darkTint.R * alpha, darkTint.G * alpha, darkTint.B * alpha, 0).Packed;

    /// <summary>Switches to another camera.</summary>
    /// <param name="toClip">Projection from world space to clip space (−1…1, y up).</param>
    internal void Begin(in Matrix3x2 toClip, Area view)
    {
        Flush();
        _toClipSpace = toClip;
        _cameraView = view;
        // The last texture may have been released since it was drawn.
        (_texture, _material, _clip, _mask) = (null, null, null, null);
        SetVisibleArea(view);
    }

    internal void Flush()
    {
        if (_indexCount > 0)
        {
            CloseCall();
            graphics.Draw(_vertices.AsSpan(0, _vertexCount), _indices.AsSpan(0, _indexCount), _calls.AsSpan(0, _callCount), _toClipSpace);
        }
        _vertexCount = _indexCount = _callCount = 0;
        _stateChanged = true;
    }

    /// <summary>Reserves vertices and indices, and returns the index of the first vertex.</summary>
    private int Reserve(Texture texture, int vertices, int indices)
    {
        if (_vertexCount + vertices > MaxVertices || _indexCount + indices > _indices.Length) Flush();
        if (_stateChanged || !ReferenceEquals(texture, _texture)) StartCall(texture);
        var firstVertexIndex = _vertexCount;
        _vertexCount += vertices;
        _indexCount += indices;
        return firstVertexIndex;
    }

    /// <summary>Applies the changed state: in a new draw call, unless the last one has the same state.</summary>
    private void StartCall(Texture texture)
    {
        _texture = texture;
        _stateChanged = false;
        var uv = _material is { ShaderText.UsesUvArea: true } ? _uvArea : default;
        if (_callCount > 0)
        {
            ref var last = ref _calls[_callCount - 1];
            if (last.Texture == texture && last.Material == _material && last.Clip == _clip && last.Mask == _mask && last.UvArea == uv) return;
            CloseCall();
        }
        if (_callCount == _calls.Length) Array.Resize(ref _calls, _callCount * 2);
        _calls[_callCount++] = new DrawCall(texture, _material, uv, _clip, _mask, _indexCount, 0);
    }

    private void CloseCall()
    {
        ref var last = ref _calls[_callCount - 1];
        last = last with { IndexCount = _indexCount - last.FirstIndex };
    }

    private void SetVisibleArea(Area area) => (_visibleMin, _visibleMax) = (area.Min, area.Max);

    private static Texture CreateWhiteTexture(IGraphics graphics)
    {
        var texture = graphics.CreateTexture(1, 1);
        graphics.Write(texture, 0, 0, 1, 1, [255, 255, 255, 255]);
        texture.WhitePixelUv = new Vector2(0.5f);
        return texture;
    }
}

public enum Blend : byte { Normal, Additive }

/// <summary>An image used as a mask: nothing is drawn outside its opaque shape.</summary>
/// <param name="UvArea">UV rectangle of the image, 0 to 1, y down.</param>
/// <param name="ToWorld">Maps <paramref name="Area"/>, over which the image is stretched, to world space.</param>
public readonly record struct Mask(Texture Texture, Area UvArea, Matrix3x2 ToWorld, Area Area);
