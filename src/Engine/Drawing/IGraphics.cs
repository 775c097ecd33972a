using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The graphics card, or what stands in for it in tests.</summary>
public interface IGraphics
{
    /// <summary>The window, in pixels.</summary>
    Vector2 Size { get; }

    /// <summary>Null where there is none.</summary>
    GraphicsCard? Card => null;

    /// <summary>False where nobody looks: then no picture is painted, and nobody waits for one.</summary>
    bool IsSeen => true;

    /// <summary>An empty, transparent texture.</summary>
    Texture CreateTexture(int width, int height);

    /// <summary>One of these pixels, given as <see cref="Write"/> takes them.</summary>
    Texture CreateTexture(int width, int height, ReadOnlySpan<byte> pixels)
    {
        var texture = CreateTexture(width, height);
        Write(texture, 0, 0, width, height, pixels);
        return texture;
    }

    /// <summary>Replaces a rectangle of it; the pixels are premultiplied red, green, blue, alpha, top row first.</summary>
    void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels);

    void Release(Texture texture);

    /// <summary>A texture that can be drawn to.</summary>
    Texture CreateTarget(int width, int height);

    /// <summary>Turns to a target, or to the window for null; a colour wipes it first.</summary>
    void DrawTo(Texture? target, Color? wipe = null);

    /// <param name="toClip">From the corners' space to −1…1, y up.</param>
    void Draw(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip);

    /// <summary>The pixels of a target, or of the window for null, as <see cref="Write"/> takes them.</summary>
    byte[] Read(Texture? target);
}

/// <param name="Version">Of its driver.</param>
/// <param name="LargestTexture">In pixels, to each side.</param>
public sealed record GraphicsCard(string Name, string Version, int LargestTexture);

/// <summary>Triangles that go to the card together.</summary>
/// <param name="Part">The part of the texture that the material takes for the whole picture.</param>
public readonly record struct DrawCall(
    Texture Texture, Material? Material, Area Part, Area? Clip, Mask? Mask, int FirstIndex, int IndexCount);
