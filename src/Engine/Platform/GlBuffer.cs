using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Corners and indices on the graphics card.</summary>
internal sealed unsafe class GlBuffer
{
    private const int CornerRoom = 1 << 16;
    private const int IndexRoom = CornerRoom * 3;

    private readonly uint _array = Rlgl.LoadVertexArray();
    private readonly uint _corners;
    private readonly uint _indices;

    public GlBuffer()
    {
        Rlgl.EnableVertexArray(_array);
        _corners = Rlgl.LoadVertexBuffer(null, CornerRoom * sizeof(Vertex), true);
        _indices = Rlgl.LoadVertexBufferElement(null, IndexRoom * sizeof(ushort), true);
        Attribute(0, 2, Rlgl.FLOAT, false, 0);
        Attribute(1, 2, Rlgl.FLOAT, false, 8);
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, true, 16);
        Attribute(3, 4, Rlgl.UNSIGNED_BYTE, true, 20);
        Rlgl.DisableVertexArray();
    }

    public void Fill(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices)
    {
        Rlgl.EnableVertexArray(_array);
        fixed (Vertex* from = corners) Rlgl.UpdateVertexBuffer(_corners, from, corners.Length * sizeof(Vertex), 0);
        fixed (ushort* from = indices) Rlgl.UpdateVertexBufferElements(_indices, from, indices.Length * sizeof(ushort), 0);
    }

    public void Draw(int firstIndex, int count) => Rlgl.DrawVertexArrayElements(firstIndex, count, null);

    private static void Attribute(uint index, int parts, int type, bool isShare, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, isShare, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
