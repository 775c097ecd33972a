/*
 * Stands in for a graphics card by handing out texture objects with sizes but no pixels, and
 * ignoring writes and draw calls.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Graphics backend that draws nothing, for tests.</summary>
public sealed class NullGraphics : IGraphics
{
    /// <summary>
    /// Shared by textures and render targets, so their ids never coincide within one instance. The
    /// first id is 1.
    /// </summary>
    private int _lastId;

    public Vector2 WindowSize { get; set; } = new(1920, 1080);

    public bool HasDisplay { get; init; } = true;

    public Texture CreateTexture(int width, int height) => new(++_lastId, width, height);

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) { }

    public void Release(Texture texture) { }

    public Texture CreateTarget(int width, int height) => CreateTexture(width, height);

    public void SetTarget(Texture? target, Color? clear = null) { }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip) { }

    /// <summary>
    /// All zeros, four bytes per pixel: 8,294,400 bytes for a 1920×1080 window.
    /// </summary>
    public byte[] Read(Texture? target) =>
        new byte[4 * (target is null ? (int)WindowSize.X * (int)WindowSize.Y : target.Width * target.Height)];
}
