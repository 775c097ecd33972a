namespace Eightfold;

/// <summary>A signal of whatever kind, for those who only want to know that it came.</summary>
public abstract class AnySignal(string name)
{
    private readonly List<Listener?> _listeners = [];
    private int _posting;
    private bool _hasGaps;

    /// <summary>Listens until the component is destroyed; a switched-off one still hears.</summary>
    public void Listen(SceneComponent listener, Action hear) => Add(listener, hear);

    /// <summary>The same for who serves the whole run: he hears the next one, too, when something went wrong with this one.</summary>
    public void ListenAlways(SceneComponent listener, Action hear) => Listen(listener, () => Log.Guard(hear, name));

    /// <summary>The same for each of several.</summary>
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

    /// <summary>Who comes during a post is called from the next one on, who leaves no more.</summary>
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
