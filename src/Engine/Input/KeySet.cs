namespace Eightfold.Engine;

public sealed class KeySet
{
    private UInt128 _bits;

    public bool this[Key key]
    {
        get => (_bits >> (int)key & 1) != 0;
        set => _bits = value ? _bits | UInt128.One << (int)key : _bits & ~(UInt128.One << (int)key);
    }

    public void Clear() => _bits = 0;

    internal void Add(KeySet other) => _bits |= other._bits;

    /// <summary>Returns the first key that is in this set but not in another one.</summary>
    internal Key FirstNotIn(KeySet other)
    {
        var difference = _bits & ~other._bits;
        return difference == 0 ? Key.None : (Key)(int)UInt128.TrailingZeroCount(difference);
    }

    internal void CopyFrom(KeySet other) => _bits = other._bits;
}
