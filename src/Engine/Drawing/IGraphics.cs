using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Graphics backend. Tests use one without a graphics card.</summary>
public interface IGraphics
{
    /// <summary>Window size in pixels.</summary>
    Vector2 WindowSize { get; }

    /// <summary>Graphics card in use; null if there is none.</summary>
    GraphicsCard? Card => null;

    /// <summary>False in headless runs. Sprites aren't rasterised then, and nothing waits for them.</summary>
    bool HasDisplay => true;

    /// <summary>Creates an empty, transparent texture.</summary>
    Texture CreateTexture(int width, int height);

    /// <summary>Creates a texture from pixels in the format of <see cref="Write"/>.</summary>
    Texture CreateTexture(int width, int height, ReadOnlySpan<byte> pixels)
    {
        var texture = CreateTexture(width, height);
        Write(texture, 0, 0, width, height, pixels);
        return texture;
    }

    /// <summary>Replaces a rectangle of a texture. Pixels are premultiplied RGBA, top row first.</summary>
    void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels);

    void Release(Texture texture);

    /// <summary>Creates a render target.</summary>
    Texture CreateTarget(int width, int height);

    /// <summary>
    /// Sets the render target, null for the window. If <paramref name="clear"/> is set, the target is first cleared to
    /// that colour.
    /// </summary>
    void SetTarget(Texture? target, Color? clear = null);

    /// <param name="toClip">Projection from the vertices' space to clip space (−1…1, y up).</param>
    void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip);

    /// <summary>Reads the pixels of a target, null for the window, in the format of <see cref="Write"/>.</summary>
    byte[] Read(Texture? target);
}

/// <param name="MaxTextureSize">Maximum width and height of a texture, in pixels.</param>
public sealed record GraphicsCard(string Name, string DriverVersion, int MaxTextureSize);

/// <summary>Triangles that are drawn in one call.</summary>
/// <param name="UvArea">UV rectangle of the sprite on its texture, for shaders that use positions within the sprite; empty for all others.</param>
public readonly record struct DrawCall(
    Texture Texture, Material? Material, Area UvArea, Area? Clip, Mask? Mask, int FirstIndex, int IndexCount);
