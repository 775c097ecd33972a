namespace Eightfold;

/// <summary>Base class of signals with and without a payload. Allows listening to any signal without its payload.</summary>
public abstract class SignalBase(string name)
{
    /// <summary>Listeners in the order of their subscription. Those removed during a post are null until it ends.</summary>
    private readonly List<Listener?> _listeners = [];
    private int _activePosts;
    private bool _hasGaps;

    /// <summary>Adds a listener until its component is destroyed. A deactivated component still gets the signal.</summary>
    public void Listen(SceneComponent listener, Action callback) => Add(listener, callback);

    /// <summary>
    /// Adds a listener that stays subscribed if it throws an exception, which is logged. For services that run as long
    /// as the program.
    /// </summary>
    public void ListenDespiteErrors(SceneComponent listener, Action callback) => Listen(listener, () => Log.Guard(callback, name));

    /// <summary>Adds a listener to several signals.</summary>
    public static void Listen(SceneComponent listener, Action callback, params ReadOnlySpan<SignalBase> signals)
    {
        foreach (var signal in signals) signal.Listen(listener, callback);
    }

    public override string ToString() => name;

    private protected void Add(SceneComponent owner, Delegate callback)
    {
        var listener = new Listener(this, callback);
        _listeners.Add(listener);
        listener.AddTo(owner);
    }

    /// <summary>
    /// Calls all listeners. A listener that is added meanwhile is first called for the next post. A removed listener
    /// isn't called any more.
    /// </summary>
    private protected void Notify<T>(T payload)
    {
        _activePosts++;
        var end = _listeners.Count;
        for (var i = 0; i < end; i++)
        {
            if (_listeners[i] is not { } listener) continue;
            try
            {
                if (listener.Callback is Action<T> callback) callback(payload);
                else ((Action)listener.Callback)();
            }
            catch (Exception error)
            {
                Log.Error($"{name}: removed a listener that threw: {error}");
                Remove(listener);
            }
        }
        if (--_activePosts > 0 || !_hasGaps) return;
        _listeners.RemoveAll(static listener => listener is null);
        _hasGaps = false;
    }

    private void Remove(Listener listener)
    {
        var index = _listeners.IndexOf(listener);
        if (index < 0) return;
        if (_activePosts == 0) _listeners.RemoveAt(index);
        else (_listeners[index], _hasGaps) = (null, true);
    }

    private sealed class Listener(SignalBase signal, Delegate callback) : IDisposable
    {
        public Delegate Callback => callback;

        public void Dispose() => signal.Remove(this);
    }
}
