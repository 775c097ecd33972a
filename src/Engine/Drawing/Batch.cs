using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collects triangles and sends them off in as few calls as texture, material, clip and mask allow. Colours are
/// premultiplied on the way in, so that additive and normal pictures share a call.
/// </summary>
public sealed class Batch
{
    /// <summary>What the next triangles are cut to, in the camera's units; null for nothing.</summary>
    public Area? Clip { get; set; }

    /// <summary>The shader of the next triangles; null for the plain one.</summary>
    public Material? Material { get; set; }

    /// <summary>The picture in whose shape the next triangles are seen; null for none.</summary>
    public Mask? Mask { get; set; }

    /// <summary>What can be seen now, in the camera's units: the view cut to the clip.</summary>
    public Area View => default;

    /// <summary>A picture, or part of it (0 to 1, y down), stretched over an area of the space that <paramref name="toWorld"/> maps.</summary>
    public void Quad(Texture texture, Area part, in Matrix3x2 toWorld, Area place, Color tint, Color dark = default, Blend blend = Blend.Normal) =>
        Quad(texture, part, toWorld, place, Pack(tint, blend), PackDark(dark, tint.A));

    /// <summary>The same with colours packed before: for many quads of one colour.</summary>
    public void Quad(Texture texture, Area part, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0) { }

    /// <summary>A plain area of one colour; it needs no texture of its own and breaks no batch.</summary>
    public void Fill(in Matrix3x2 toWorld, Area place, Color color, Blend blend = Blend.Normal) { }

    /// <summary>Any triangles, three indices each, corners in world units and colours packed by <see cref="Pack"/>.</summary>
    public void Triangles(Texture texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices) { }

    /// <summary>
    /// Room for quads to be written in place, four corners each: lower left, lower right, upper right, upper left.
    /// At most 4,096 at once; every corner has to be written.
    /// </summary>
    public Span<Vertex> Quads(Texture texture, int count) => new Vertex[count * 4];

    /// <summary>A colour as a vertex carries it.</summary>
    public static uint Pack(Color color, Blend blend = Blend.Normal) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, blend == Blend.Additive ? 0 : color.A).Packed;

    /// <summary>A dark colour as a vertex carries it, for a tint of that alpha.</summary>
    public static uint PackDark(Color dark, float alpha) =>
        new Color(dark.R * alpha, dark.G * alpha, dark.B * alpha, 0).Packed;
}

public enum Blend : byte { Normal, Additive }

/// <summary>A picture as a stencil: what lies outside of its shape isn't seen.</summary>
/// <param name="Part">Its part of the texture, 0 to 1, y down.</param>
/// <param name="ToWorld">Maps <paramref name="Place"/>, over which it is stretched, to the camera's units.</param>
public readonly record struct Mask(Texture Texture, Area Part, Matrix3x2 ToWorld, Area Place);
