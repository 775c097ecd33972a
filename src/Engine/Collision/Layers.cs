namespace Eightfold.Engine;

/// <summary>
/// Names of the scene objects' layers, and the collision matrix that defines which layers collide. All layers collide
/// by default; the constructor sets the exceptions.
/// </summary>
public sealed class Layers
{
    public const int Count = 32;

    /// <summary>Mask that contains all layers.</summary>
    public const int All = ~0;

    private readonly string?[] _names = new string?[Count];
    private readonly int[] _collisionMatrix = new int[Count];

    public Layers()
    {
        Array.Fill(_collisionMatrix, All);
        SetName(0, "Default");
        SetName(5, "UI");
        SetName(8, "Ground");
        SetName(9, "Enemy");
        SetName(10, "Platform");
        SetName(11, "Player");
        SetName(12, "Debris");
        SetName(13, "ScreenEdge");
        SetCollision(8, 8, false);
        SetCollision(8, 10, false);
        SetCollision(10, 10, false);
        // Debris (layer 12) collides only with the ground and the platforms.
        CollideOnlyWith(12, GetMask("Ground", "Platform"));
        // Layer 13 is the edge of the screen. It collides with nothing, but raycasts can hit it.
        CollideOnlyWith(13, 0);
    }

    /// <summary>Index of a layer; throws for an unknown name.</summary>
    public int this[string name] => Find(name) is var found and >= 0
        ? found
        : throw new KeyNotFoundException($"No layer is called \"{name}\"");

    public void SetName(int layer, string name) => _names[layer] = name;

    /// <summary>Returns the index of a layer, or −1 for an unknown name.</summary>
    public int Find(ReadOnlySpan<char> name)
    {
        for (var i = 0; i < Count; i++)
            if (_names[i] is { } knownName && name.SequenceEqual(knownName))
                return i;
        return -1;
    }

    /// <summary>Returns a layer mask for casts and cameras: one bit for each named layer.</summary>
    public int GetMask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names) mask |= 1 << this[name];
        return mask;
    }

    public bool CanCollide(int a, int b) => (_collisionMatrix[a] >> b & 1) != 0;

    public void SetCollision(int a, int b, bool canCollide)
    {
        Set(a, b);
        Set(b, a);

        void Set(int layer, int other) => _collisionMatrix[layer] = canCollide ? _collisionMatrix[layer] | 1 << other : _collisionMatrix[layer] & ~(1 << other);
    }

    /// <summary>Makes a layer collide only with the layers in a mask.</summary>
    public void CollideOnlyWith(int layer, int mask)
    {
        for (var other = 0; other < Count; other++) SetCollision(layer, other, (mask >> other & 1) != 0);
    }
}
