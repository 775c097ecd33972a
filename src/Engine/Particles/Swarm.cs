using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The living particles of one emitter, oldest first, each of their properties in an array of its own.</summary>
internal sealed class Swarm
{
    public Vector2[] Place = [];
    public Vector2[] Velocity = [];
    public float[] Age = [];
    public float[] Life = [];
    public float[] Size = [];
    public float[] Turn = [];
    public float[] Spin = [];
    public Vector4[] Color = [];
    public byte[] Sprite = [];

    public int Count { get; private set; }

    /// <summary>Takes room for one more; its properties are to be written.</summary>
    public int Add()
    {
        if (Count == Place.Length) Grow(Math.Max(16, Count * 2));
        return Count++;
    }

    public void Clear() => Count = 0;

    /// <summary>Drops those that have outlived their life and closes the gaps.</summary>
    public void Bury()
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            if (Age[i] >= Life[i]) continue;
            if (kept != i) Move(i, kept);
            kept++;
        }
        Count = kept;
    }

    private void Move(int from, int to)
    {
        Place[to] = Place[from];
        Velocity[to] = Velocity[from];
        Age[to] = Age[from];
        Life[to] = Life[from];
        Size[to] = Size[from];
        Turn[to] = Turn[from];
        Spin[to] = Spin[from];
        Color[to] = Color[from];
        Sprite[to] = Sprite[from];
    }

    private void Grow(int room)
    {
        Array.Resize(ref Place, room);
        Array.Resize(ref Velocity, room);
        Array.Resize(ref Age, room);
        Array.Resize(ref Life, room);
        Array.Resize(ref Size, room);
        Array.Resize(ref Turn, room);
        Array.Resize(ref Spin, room);
        Array.Resize(ref Color, room);
        Array.Resize(ref Sprite, room);
    }
}
