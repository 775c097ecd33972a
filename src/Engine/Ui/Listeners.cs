namespace Eightfold.Engine;

/// <summary>Listeners of an event, called in the order in which they were added. A single listener can temporarily replace all others.</summary>
public sealed class Listeners<T>
{
    private Action<T>[] _all = [];
    private Action<T>[]? _replacement;

    public bool HasAny => (_replacement ?? _all).Length > 0;

    /// <summary>Adds a listener. Disposing the result removes it again. <c>.AddTo(this)</c> disposes it together with the component.</summary>
    public IDisposable Add(Action<T> listener)
    {
        _all = [.. _all, listener];
        return R3.Disposable.Create(() => Remove(listener));
    }

    public void Remove(Action<T> listener)
    {
        var index = Array.LastIndexOf(_all, listener);
        if (index >= 0) _all = [.. _all[..index], .. _all[(index + 1)..]];
    }

    public void Clear() => _all = [];

    /// <summary>
    /// Replaces all listeners by a single one until the result is disposed. The replaced listeners stay registered, and
    /// listeners can still be added and removed.
    /// </summary>
    public IDisposable Replace(Action<T> listener)
    {
        var previous = _replacement;
        _replacement = [listener];
        return R3.Disposable.Create(() => _replacement = previous);
    }

    /// <summary>Calls all listeners. An exception in one is logged and doesn't affect the others.</summary>
    public void Notify(T argument)
    {
        foreach (var listener in _replacement ?? _all)
            try
            {
                listener(argument);
            }
            catch (Exception error)
            {
                Log.Error($"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}: {error}");
            }
    }
}
