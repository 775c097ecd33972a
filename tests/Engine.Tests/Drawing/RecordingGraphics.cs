/*
 * Collects what a frame would draw in two buffers, so that tests can inspect it without a graphics
 * card. Draw appends to them, and Vertices and Calls expose the filled part. Selecting the screen
 * with a clear colour starts a new recording, whereas switching to another target keeps it.
 * Textures only get an id and a size, and pixels are discarded.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>Records the vertices and draw calls of the last frame instead of drawing them.</summary>
public sealed class RecordingGraphics : IGraphics
{
    /// <summary>
    /// The buffers don't grow: a frame with more than 1,048,576 vertices or 4,096 calls throws.
    /// </summary>
    private readonly Vertex[] _vertices = new Vertex[1 << 20];
    private readonly DrawCall[] _calls = new DrawCall[1 << 12];
    private int _vertexCount;
    private int _callCount;
    private int _lastId;

    public Vector2 WindowSize { get; set; } = new(1920, 1080);

    /// <summary>Vertices of all triangles, three each.</summary>
    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    public ReadOnlySpan<DrawCall> Calls => _calls.AsSpan(0, _callCount);

    public void Clear() => _vertexCount = _callCount = 0;

    public Texture CreateTexture(int width, int height) => new(++_lastId, width, height);

    public Texture CreateTarget(int width, int height) => CreateTexture(width, height);

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) { }

    public void Release(Texture texture) { }

    public void SetTarget(Texture? target, Color? clear = null)
    {
        if (target is null && clear is not null) Clear();
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip)
    {
        // Resolves the indices, so a quad with indices 0 1 2 0 2 3 is recorded as six vertices.
        // They stay as passed, since toClip isn't applied.
        foreach (var index in indices) _vertices[_vertexCount++] = vertices[index];
        foreach (var call in calls) _calls[_callCount++] = call;
    }

    public byte[] Read(Texture? target) => [];
}
