/*
 * Keeps one vertex array with a vertex and an index buffer of fixed size, allocated once and
 * overwritten from the start by Fill. Fill leaves the vertex array bound and Draw relies on that,
 * so Fill comes first and several draws can follow.
 */
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Vertex and index buffer on the GPU.</summary>
internal sealed unsafe class GlBuffer
{
    /// <summary>
    /// A ushort index reaches vertices 0 to 65535, which is exactly this many.
    /// </summary>
    private const int VertexCapacity = 1 << 16;
    private const int IndexCapacity = VertexCapacity * 3;

    private readonly uint _vertexArray = Rlgl.LoadVertexArray();
    private readonly uint _vertexBuffer;
    private readonly uint _indexBuffer;

    public GlBuffer()
    {
        Rlgl.EnableVertexArray(_vertexArray);
        _vertexBuffer = Rlgl.LoadVertexBuffer(null, VertexCapacity * sizeof(Vertex), true);
        _indexBuffer = Rlgl.LoadVertexBufferElement(null, IndexCapacity * sizeof(ushort), true);
        // Offsets are bytes within a Vertex: two float pairs take 0 to 15, then four bytes each
        // start at 16 and 20, scaled from 0–255 to 0–1.
        SetAttribute(0, 2, Rlgl.FLOAT, false, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, false, 8);
        SetAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, 16);
        SetAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, 20);
        Rlgl.DisableVertexArray();
    }

    public void Fill(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices)
    {
        // Updating the indices binds their buffer to the current vertex array, so this one has to
        // be current first.
        Rlgl.EnableVertexArray(_vertexArray);
        fixed (Vertex* from = vertices) Rlgl.UpdateVertexBuffer(_vertexBuffer, from, vertices.Length * sizeof(Vertex), 0);
        fixed (ushort* from = indices) Rlgl.UpdateVertexBufferElements(_indexBuffer, from, indices.Length * sizeof(ushort), 0);
    }

    public void Draw(int firstIndex, int count) => Rlgl.DrawVertexArrayElements(firstIndex, count, null);

    private static void SetAttribute(uint index, int components, int type, bool isNormalised, int offset)
    {
        Rlgl.SetVertexAttribute(index, components, type, isNormalised, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
