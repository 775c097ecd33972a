using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>Records the vertices and draw calls of the last frame instead of drawing them.</summary>
public sealed class RecordingGraphics : IGraphics
{
    private readonly Vertex[] _corners = new Vertex[1 << 20];
    private readonly DrawCall[] _calls = new DrawCall[1 << 12];
    private int _cornerCount;
    private int _callCount;
    private int _lastId;

    public Vector2 Size { get; set; } = new(1920, 1080);

    /// <summary>Vertices of all triangles, three each.</summary>
    public ReadOnlySpan<Vertex> Corners => _corners.AsSpan(0, _cornerCount);

    public ReadOnlySpan<DrawCall> Calls => _calls.AsSpan(0, _callCount);

    public void Forget() => _cornerCount = _callCount = 0;

    public Texture CreateTexture(int width, int height) => new(++_lastId, width, height);

    public Texture CreateTarget(int width, int height) => CreateTexture(width, height);

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) { }

    public void Release(Texture texture) { }

    public void SetTarget(Texture? target, Color? wipe = null)
    {
        if (target is null && wipe is not null) Forget();
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip)
    {
        foreach (var index in indices) _corners[_cornerCount++] = vertices[index];
        foreach (var call in calls) _calls[_callCount++] = call;
    }

    public byte[] Read(Texture? target) => [];
}
