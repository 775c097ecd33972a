namespace Eightfold.Engine;

/// <summary>
/// Observable value. If a listener changes it, that change is notified after all listeners have received the one
/// before. Setting an equal value notifies nobody.
/// </summary>
internal sealed class ObservableValue<T>(T initial)
{
    /// <summary>Limit for listeners that change the value whenever it changes: such a mistake mustn't freeze the game.</summary>
    private const int MaxNestedChanges = 100;

    private bool _isNotifying;
    private T _lastNotified = initial;

    public T Value { get; private set; } = initial;

    public Listeners<T> Changed { get; } = new();

    public void Set(T value)
    {
        SetDeferred(value);
        Notify();
    }

    /// <summary>Changes the value without notification, until <see cref="Notify"/> is called.</summary>
    public void SetDeferred(T value) => Value = value;

    /// <summary>Changes the value without any notification, now or later.</summary>
    public void SetSilently(T value) => Value = _lastNotified = value;

    public void Notify()
    {
        if (_isNotifying) return;
        _isNotifying = true;
        for (var round = 0; !IsSame(Value, _lastNotified); round++)
        {
            _lastNotified = Value;
            if (round < MaxNestedChanges) Changed.Notify(Value);
            else Log.Error($"a listener changes a value whenever it changes: {Value}");
        }
        _isNotifying = false;
    }

    private static bool IsSame(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);
}
