namespace Eightfold;

/// <summary>Base class of signals with and without a payload. Allows listening to any signal without its payload.</summary>
public abstract class AnySignal(string name)
{
    private readonly List<Listener?> _listeners = [];
    private int _posting;
    private bool _hasGaps;

    /// <summary>Adds a listener until its component is destroyed. A deactivated component still gets the signal.</summary>
    public void Listen(SceneComponent listener, Action hear) => Add(listener, hear);

    /// <summary>
    /// Adds a listener that stays subscribed if it throws an exception, which is logged. For services that run as long
    /// as the program.
    /// </summary>
    public void ListenAlways(SceneComponent listener, Action hear) => Listen(listener, () => Log.Guard(hear, name));

    /// <summary>Adds a listener to several signals.</summary>
    public static void Listen(SceneComponent listener, Action hear, params ReadOnlySpan<AnySignal> signals)
    {
        foreach (var signal in signals) signal.Listen(listener, hear);
    }

    public override string ToString() => name;

    private protected void Add(SceneComponent owner, Delegate hear)
    {
        var listener = new Listener(this, hear);
        _listeners.Add(listener);
        listener.AddTo(owner);
    }

    /// <summary>
    /// Calls all listeners. One that is added meanwhile is first called for the next post. One that is removed isn't
    /// called any more.
    /// </summary>
    private protected void Tell<T>(T about)
    {
        _posting++;
        var end = _listeners.Count;
        for (var i = 0; i < end; i++)
        {
            if (_listeners[i] is not { } listener) continue;
            try
            {
                if (listener.Hear is Action<T> hear) hear(about);
                else ((Action)listener.Hear)();
            }
            catch (Exception error)
            {
                Log.Error($"{name}: a listener that fails hears no more of it: {error}");
                Remove(listener);
            }
        }
        if (--_posting > 0 || !_hasGaps) return;
        _listeners.RemoveAll(static listener => listener is null);
        _hasGaps = false;
    }

    private void Remove(Listener listener)
    {
        var index = _listeners.IndexOf(listener);
        if (index < 0) return;
        if (_posting == 0) _listeners.RemoveAt(index);
        else (_listeners[index], _hasGaps) = (null, true);
    }

    private sealed class Listener(AnySignal signal, Delegate hear) : IDisposable
    {
        public Delegate Hear => hear;

        public void Dispose() => signal.Remove(this);
    }
}
