namespace Eightfold.Engine;

/// <summary>
/// A value whose listeners hear of every real change. One that a listener makes is told once all have heard of the
/// change before; an equal value is none.
/// </summary>
internal sealed class Changing<T>(T start)
{
    /// <summary>A listener that changes it back and forth for ever is a mistake; it mustn't stop the game.</summary>
    private const int MostInTurn = 100;

    private bool _isTelling;
    private T _told = start;

    public T Value { get; private set; } = start;

    public Listeners<T> Changed { get; } = new();

    public void Set(T value)
    {
        Put(value);
        Tell();
    }

    /// <summary>Changes it and leaves the telling to a later <see cref="Tell"/>.</summary>
    public void Put(T value) => Value = value;

    /// <summary>Changes it, and nobody will hear of it.</summary>
    public void SetSilently(T value) => Value = _told = value;

    public void Tell()
    {
        if (_isTelling) return;
        _isTelling = true;
        for (var turn = 0; !IsSame(Value, _told); turn++)
        {
            _told = Value;
            if (turn < MostInTurn) Changed.Tell(Value);
            else Log.Error($"a listener changes a value whenever it changes: {Value}");
        }
        _isTelling = false;
    }

    private static bool IsSame(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);
}
