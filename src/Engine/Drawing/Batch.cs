using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collects triangles and sends them off in as few calls as texture, material, clip and mask allow. Colours are
/// premultiplied on the way in, so that additive and normal pictures share a call.
/// </summary>
public sealed class Batch(IGraphics graphics)
{
    /// <summary>Indices have 16 bits.</summary>
    private const int MostCorners = 1 << 16;

    private readonly Vertex[] _corners = new Vertex[MostCorners];
    private readonly ushort[] _indices = new ushort[MostCorners * 3];
    private DrawCall[] _calls = new DrawCall[256];
    private int _cornerCount;
    private int _indexCount;
    private int _callCount;

    private Matrix3x2 _toClip = Matrix3x2.Identity;
    private Area _whole;
    private Vector2 _seenMin;
    private Vector2 _seenMax;

    private Texture? _texture;
    private Material? _material;
    private Area? _clip;
    private Mask? _mask;
    private Area _part = new(0, 0, 1, 1);
    private bool _changed = true;

    private Texture White => field ??= MakeWhite(graphics);

    /// <summary>What the next triangles are cut to, in the camera's units; null for nothing.</summary>
    public Area? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value) return;
            _clip = value;
            _changed = true;
            See(value is { } clip ? _whole.Intersect(clip) : _whole);
        }
    }

    /// <summary>The shader of the next triangles; null for the plain one.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            if (ReferenceEquals(_material, value)) return;
            _material = value;
            _changed = true;
        }
    }

    /// <summary>The picture in whose shape the next triangles are seen; null for none.</summary>
    public Mask? Mask
    {
        get => _mask;
        set
        {
            if (_mask is null && value is null) return;
            _mask = value;
            _changed = true;
        }
    }

    /// <summary>The part of the texture that shaders take for the whole picture; the sprite shapes set it.</summary>
    public Area Part
    {
        get => _part;
        set
        {
            if (_part == value) return;
            _part = value;
            if (_material is { Text.UsesPart: true }) _changed = true;
        }
    }

    /// <summary>What can be seen now, in the camera's units: its view cut to the clip.</summary>
    public Area View => Area.Between(_seenMin, _seenMax);

    /// <summary>From the camera's units to −1…1 over the picture, y up.</summary>
    internal Matrix3x2 ToClip => _toClip;

    /// <summary>A picture, or part of it (0 to 1, y down), stretched over an area of the space that <paramref name="toWorld"/> maps.</summary>
    public void Quad(Texture texture, Area part, in Matrix3x2 toWorld, Area place, Color tint, Color dark = default, Blend blend = Blend.Normal) =>
        Quad(texture, part, toWorld, place, Pack(tint, blend), PackDark(dark, tint.A));

    /// <summary>The same with colours packed before: for many quads of one colour.</summary>
    public void Quad(Texture texture, Area part, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0)
    {
        // Many elements are only there to be pressed. A shader may make something of them all the same.
        if ((color | dark) == 0 && _material is null) return;
        var corner = Vector2.Transform(place.Min, toWorld);
        var right = new Vector2(toWorld.M11, toWorld.M12) * place.Width;
        var up = new Vector2(toWorld.M21, toWorld.M22) * place.Height;
        var lowest = corner + Vector2.Min(right, Vector2.Zero) + Vector2.Min(up, Vector2.Zero);
        var highest = corner + Vector2.Max(right, Vector2.Zero) + Vector2.Max(up, Vector2.Zero);
        if (highest.X < _seenMin.X || highest.Y < _seenMin.Y || lowest.X > _seenMax.X || lowest.Y > _seenMax.Y) return;

        var to = Quads(texture, 1);
        var (min, max) = (part.Min, part.Max);
        to[0] = new Vertex(corner, new Vector2(min.X, max.Y), color, dark);
        to[1] = new Vertex(corner + right, max, color, dark);
        to[2] = new Vertex(corner + right + up, new Vector2(max.X, min.Y), color, dark);
        to[3] = new Vertex(corner + up, min, color, dark);
    }

    /// <summary>A plain area of one colour; it shares the call of an atlas page.</summary>
    public void Fill(in Matrix3x2 toWorld, Area place, Color color, Blend blend = Blend.Normal)
    {
        var texture = Plain(out var white);
        Quad(texture, new Area(white, Vector2.Zero), toWorld, place, Pack(color, blend));
    }

    /// <summary>The texture for shapes without a picture, and a point of it that is white: the current one if it has such a point.</summary>
    public Texture Plain(out Vector2 white)
    {
        var texture = _texture?.White is null ? White : _texture;
        white = texture.White!.Value;
        return texture;
    }

    /// <summary>Any triangles, three indices each, corners in world units and colours packed by <see cref="Pack"/>.</summary>
    public void Triangles(Texture texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices)
    {
        var first = Reserve(texture, corners.Length, indices.Length);
        corners.CopyTo(_corners.AsSpan(first));
        var to = _indices.AsSpan(_indexCount - indices.Length, indices.Length);
        for (var i = 0; i < to.Length; i++) to[i] = (ushort)(indices[i] + first);
    }

    /// <summary>
    /// Room for quads to be written in place, four corners each: lower left, lower right, upper right, upper left.
    /// At most 16,384 at once; every corner has to be written.
    /// </summary>
    public Span<Vertex> Quads(Texture texture, int count)
    {
        var first = Reserve(texture, count * 4, count * 6);
        var corner = first;
        for (var i = _indexCount - count * 6; i < _indexCount; i += 6, corner += 4)
        {
            var to = _indices.AsSpan(i, 6);
            to[5] = (ushort)(corner + 3);
            to[0] = to[3] = (ushort)corner;
            to[1] = (ushort)(corner + 1);
            to[2] = to[4] = (ushort)(corner + 2);
        }
        return _corners.AsSpan(first, count * 4);
    }

    /// <summary>
    /// Room for the corners of a bent sheet, written in place column by column, each from its first row to its last.
    /// </summary>
    public Span<Vertex> Sheet(Texture texture, int columns, int rows)
    {
        var first = Reserve(texture, columns * rows, (columns - 1) * (rows - 1) * 6);
        var to = _indices.AsSpan(0, _indexCount)[^((columns - 1) * (rows - 1) * 6)..];
        for (var column = 0; column < columns - 1; column++)
        {
            for (var row = 0; row < rows - 1; row++, to = to[6..])
            {
                var corner = first + column * rows + row;
                to[0] = to[3] = (ushort)corner;
                to[1] = (ushort)(corner + rows);
                to[2] = to[4] = (ushort)(corner + rows + 1);
                to[5] = (ushort)(corner + 1);
            }
        }
        return _corners.AsSpan(first, columns * rows);
    }

    /// <summary>A colour as a vertex carries it.</summary>
    public static uint Pack(Color color, Blend blend = Blend.Normal) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, blend == Blend.Additive ? 0 : color.A).Packed;

    /// <summary>A dark colour as a vertex carries it, for a tint of that alpha.</summary>
    public static uint PackDark(Color dark, float alpha) =>
        dark == default ? 0 : new Color(dark.R * alpha, dark.G * alpha, dark.B * alpha, 0).Packed;

    /// <summary>What follows is seen by another camera.</summary>
    /// <param name="toClip">From its units to −1…1, y up.</param>
    internal void Begin(in Matrix3x2 toClip, Area view)
    {
        Send();
        _toClip = toClip;
        _whole = view;
        (_material, _clip, _mask) = (null, null, null);
        See(view);
    }

    internal void Send()
    {
        if (_indexCount > 0)
        {
            CloseCall();
            graphics.Draw(_corners.AsSpan(0, _cornerCount), _indices.AsSpan(0, _indexCount), _calls.AsSpan(0, _callCount), _toClip);
        }
        _cornerCount = _indexCount = _callCount = 0;
        _changed = true;
    }

    /// <summary>Takes room for corners and indices; answers the number of the first corner.</summary>
    private int Reserve(Texture texture, int corners, int indices)
    {
        if (_cornerCount + corners > MostCorners || _indexCount + indices > _indices.Length) Send();
        if (_changed || !ReferenceEquals(texture, _texture)) Continue(texture);
        var first = _cornerCount;
        _cornerCount += corners;
        _indexCount += indices;
        return first;
    }

    /// <summary>Goes on with another state: in a new call, unless it turns out to be the one before.</summary>
    private void Continue(Texture texture)
    {
        _texture = texture;
        _changed = false;
        var part = _material is { Text.UsesPart: true } ? _part : default;
        if (_callCount > 0)
        {
            ref var last = ref _calls[_callCount - 1];
            if (last.Texture == texture && last.Material == _material && last.Clip == _clip && last.Mask == _mask && last.Part == part) return;
            CloseCall();
        }
        if (_callCount == _calls.Length) Array.Resize(ref _calls, _callCount * 2);
        _calls[_callCount++] = new DrawCall(texture, _material, part, _clip, _mask, _indexCount, 0);
    }

    private void CloseCall()
    {
        ref var last = ref _calls[_callCount - 1];
        last = last with { IndexCount = _indexCount - last.FirstIndex };
    }

    private void See(Area area) => (_seenMin, _seenMax) = (area.Min, area.Max);

    private static Texture MakeWhite(IGraphics graphics)
    {
        var texture = graphics.CreateTexture(1, 1);
        graphics.Write(texture, 0, 0, 1, 1, [255, 255, 255, 255]);
        texture.White = new Vector2(0.5f);
        return texture;
    }
}

public enum Blend : byte { Normal, Additive }

/// <summary>A picture as a stencil: what lies outside of its shape isn't seen.</summary>
/// <param name="Part">Its part of the texture, 0 to 1, y down.</param>
/// <param name="ToWorld">Maps <paramref name="Place"/>, over which it is stretched, to the camera's units.</param>
public readonly record struct Mask(Texture Texture, Area Part, Matrix3x2 ToWorld, Area Place);
