namespace Eightfold.Engine;

/// <summary>
/// Value with change notifications. If a listener changes the value, the next notification follows only after all
/// listeners have received the current one. Setting an equal value notifies no listener.
/// </summary>
internal sealed class ObservableValue<T>(T initial)
{
    /// <summary>Maximum number of changes that listeners can trigger in turn. Keeps a faulty listener from freezing the game.</summary>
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
            else Log.Error($"endless loop: a listener changes the value that it listens to ({Value})");
        }
        _isNotifying = false;
    }

    private static bool IsSame(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);
}
