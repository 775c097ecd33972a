using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Living particles of one emitter, oldest first, with an array for each property.</summary>
internal sealed class ParticleBuffer
{
    public Vector2[] Position = [];
    public Vector2[] Velocity = [];
    public float[] Age = [];
    public float[] Lifetime = [];
    public float[] Size = [];
    public float[] Rotation = [];
    public float[] Spin = [];
    public Vector4[] Color = [];
    public byte[] SpriteIndex = [];

    public int Count { get; private set; }

    /// <summary>Adds a particle and returns its index. The caller must set all properties.</summary>
    public int Add()
    {
        if (Count == Position.Length) Grow(Math.Max(16, Count * 2));
        return Count++;
    }

    public void Clear() => Count = 0;

    /// <summary>Removes the particles whose lifetime is over, and closes the gaps.</summary>
    public void RemoveExpired()
    {
        var keptCount = 0;
        for (var i = 0; i < Count; i++)
        {
            if (Age[i] >= Lifetime[i]) continue;
            if (keptCount != i) Move(i, keptCount);
            keptCount++;
        }
        Count = keptCount;
    }

    private void Move(int from, int to)
    {
        Position[to] = Position[from];
        Velocity[to] = Velocity[from];
        Age[to] = Age[from];
        Lifetime[to] = Lifetime[from];
        Size[to] = Size[from];
        Rotation[to] = Rotation[from];
        Spin[to] = Spin[from];
        Color[to] = Color[from];
        SpriteIndex[to] = SpriteIndex[from];
    }

    private void Grow(int capacity)
    {
        Array.Resize(ref Position, capacity);
        Array.Resize(ref Velocity, capacity);
        Array.Resize(ref Age, capacity);
        Array.Resize(ref Lifetime, capacity);
        Array.Resize(ref Size, capacity);
        Array.Resize(ref Rotation, capacity);
        Array.Resize(ref Spin, capacity);
        Array.Resize(ref Color, capacity);
        Array.Resize(ref SpriteIndex, capacity);
    }
}
