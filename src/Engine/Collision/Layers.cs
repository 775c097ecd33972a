namespace Eightfold.Engine;

/// <summary>
/// The layers of scene objects by name and number, and whose colliders may meet: everyone's, but for what stands
/// still. A game names further ones at its start.
/// </summary>
public sealed class Layers
{
    public const int Count = 32;

    /// <summary>The mask of every layer.</summary>
    public const int All = ~0;

    private readonly string?[] _names = new string?[Count];
    private readonly int[] _meets = new int[Count];

    public Layers()
    {
        Array.Fill(_meets, All);
        Name(0, "Default");
        Name(5, "UI");
        Name(8, "Ground");
        Name(9, "Enemy");
        Name(10, "Platform");
        Name(11, "Player");
        Name(12, "Debris");
        Name(13, "DeraZududedLayout");
        SetMeeting(8, 8, false);
        SetMeeting(8, 10, false);
        SetMeeting(10, 10, false);
        // It falls and lies about, and is in nobody's way.
        MeetsOnly(12, Mask("Ground", "Platform"));
        // The edge of the screen, for rays only.
        MeetsOnly(13, 0);
    }

    /// <summary>The number of a layer; fails for a name that nobody gave.</summary>
    public int this[string name] => Find(name) is var found and >= 0
        ? found
        : throw new KeyNotFoundException($"No layer is called \"{name}\"");

    public void Name(int layer, string name) => _names[layer] = name;

    /// <summary>The number of a layer, or −1.</summary>
    public int Find(ReadOnlySpan<char> name)
    {
        for (var i = 0; i < Count; i++)
            if (_names[i] is { } known && name.SequenceEqual(known))
                return i;
        return -1;
    }

    /// <summary>A bit for each of these layers, as casts and cameras want it.</summary>
    public int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names) mask |= 1 << this[name];
        return mask;
    }

    /// <summary>Whether colliders of these two feel each other.</summary>
    public bool Meet(int a, int b) => (_meets[a] >> b & 1) != 0;

    public void SetMeeting(int a, int b, bool meet)
    {
        Set(a, b);
        Set(b, a);

        void Set(int layer, int other) => _meets[layer] = meet ? _meets[layer] | 1 << other : _meets[layer] & ~(1 << other);
    }

    /// <summary>Lets a layer meet these ones and no others.</summary>
    public void MeetsOnly(int layer, int mask)
    {
        for (var other = 0; other < Count; other++) SetMeeting(layer, other, (mask >> other & 1) != 0);
    }
}
