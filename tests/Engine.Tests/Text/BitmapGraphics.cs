/*
 * Replaces the graphics card in tests by keeping textures as Skia bitmaps and painting draw calls
 * onto a surface in memory. The engine creates textures, fills them through Write, and has to call
 * SetTarget before Draw, which paints onto the surface chosen there. Read then returns the
 * window's pixels for a test to examine. The window is the only surface to draw on, so
 * CreateTarget throws.
 */
using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine.Tests;

/// <summary>Draws textured triangles into a bitmap in memory, so that tests can check what a player would see.</summary>
public sealed class BitmapGraphics(int width, int height) : IGraphics
{
    private readonly Dictionary<Texture, SKBitmap> _textures = [];
    private readonly SKSurface _window = SKSurface.Create(CreateImageInfo(width, height));
    private SKSurface? _target;
    private int _lastId;

    public Vector2 WindowSize { get; } = new(width, height);

    public IReadOnlyDictionary<Texture, SKBitmap> Textures => _textures;

    public Texture CreateTexture(int width, int height)
    {
        var texture = new Texture(++_lastId, width, height);
        _textures[texture] = new SKBitmap(CreateImageInfo(width, height));
        return texture;
    }

    public Texture CreateTarget(int width, int height) => throw new NotSupportedException();

    /// <summary>
    /// Copies row by row, since the area can be narrower than the bitmap, whose rows are RowBytes
    /// apart. The source is tightly packed with 4 bytes per pixel.
    /// </summary>
    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        var bitmap = _textures[texture];
        for (var row = 0; row < height; row++)
            pixels.Slice(row * width * 4, width * 4).CopyTo(bitmap.GetPixelSpan()[((y + row) * bitmap.RowBytes + x * 4)..]);
        // Skia can't see writes through the span and might otherwise reuse an image made from the
        // old pixels.
        bitmap.NotifyPixelsChanged();
    }

    public void Release(Texture texture) => _textures.Remove(texture);

    public void SetTarget(Texture? target, Color? clear = null)
    {
        _target = _window;
        if (clear is { } color) _target.Canvas.Clear(new SKColorF(color.R, color.G, color.B, color.A));
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip)
    {
        foreach (var call in calls)
        {
            var texture = call.Texture;
            // Indices are resolved here, so a quad with 6 indices becomes 6 separate points.
            var (positions, uvs, colors) = (new SKPoint[call.IndexCount], new SKPoint[call.IndexCount], new SKColor[call.IndexCount]);
            for (var i = 0; i < call.IndexCount; i++)
            {
                var vertex = vertices[indices[call.FirstIndex + i]];
                var clipPosition = Vector2.Transform(vertex.Position, toClip);
                // Maps clip space from -1 to 1 onto pixels and flips y: a clip y of 1 is row 0.
                positions[i] = new SKPoint((clipPosition.X + 1) / 2 * WindowSize.X, (1 - clipPosition.Y) / 2 * WindowSize.Y);
                // Skia expects texture coordinates in pixels, not from 0 to 1.
                uvs[i] = new SKPoint(vertex.Uv.X * texture.Width, vertex.Uv.Y * texture.Height);
                colors[i] = Unpremultiply(vertex.Color);
            }
            using var shader = _textures[texture].ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));
            using var paint = new SKPaint { Shader = shader };
            using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, positions, uvs, colors);
            _target!.Canvas.DrawVertices(mesh, SKBlendMode.Modulate, paint);
        }
    }

    public byte[] Read(Texture? target)
    {
        using var image = _window.Snapshot();
        using var pixels = image.PeekPixels();
        return pixels.GetPixelSpan().ToArray();
    }

    private static SKImageInfo CreateImageInfo(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);

    /// <summary>
    /// Skia takes colours without premultiplied alpha. Red is in the lowest byte and alpha in the
    /// highest: 0x80404040 has alpha 128, so each channel becomes 64 * 255 / 128 = 127. Zero alpha
    /// returns early, as it would divide by zero.
    /// </summary>
    private static SKColor Unpremultiply(uint color)
    {
        var alpha = color >> 24;
        if (alpha == 0) return SKColors.Transparent;
        return new SKColor(Channel(color), Channel(color >> 8), Channel(color >> 16), (byte)alpha);

        byte Channel(uint bits) => (byte)((bits & 255) * 255 / alpha);
    }
}
