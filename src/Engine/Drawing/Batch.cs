using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collects triangles and sends them off when texture, material or clip changes. Colours are premultiplied on the
/// way in, so that additive and normal pictures share one batch.
/// </summary>
public sealed class Batch
{
    /// <summary>What the next triangles are cut to, in the camera's units; null for nothing.</summary>
    public Area? Clip { get; set; }

    /// <summary>The shader of the next triangles; null for the plain one.</summary>
    public Material? Material { get; set; }

    /// <summary>A picture, or part of it (0 to 1, y down), stretched over an area of the space that <paramref name="toWorld"/> maps.</summary>
    public void Quad(Texture texture, Area part, in Matrix3x2 toWorld, Area place, Color tint, Color dark = default, Blend blend = Blend.Normal) { }

    /// <summary>Any triangles, three indices each, corners in world units and colours packed by <see cref="Pack"/>.</summary>
    public void Triangles(Texture texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices) { }

    /// <summary>A colour as a vertex carries it.</summary>
    public static uint Pack(Color color, Blend blend = Blend.Normal) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, blend == Blend.Additive ? 0 : color.A).Packed;
}

public enum Blend : byte { Normal, Additive }
