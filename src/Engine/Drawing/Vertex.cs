using System.Numerics;
using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Vertex of a triangle. The dark colour tints the dark parts of the image, as when a unit flashes after a hit.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, Vector2 uv, uint color, uint darkTint)
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
    public uint DarkTint = darkTint;
}
