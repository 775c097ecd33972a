namespace Eightfold.Engine;

/// <summary>Who is told of something, in the order of coming. One can stand in for all of them for a while.</summary>
public sealed class Listeners<T>
{
    private Action<T>[] _all = [];
    private Action<T>[]? _instead;

    public bool AreAny => (_instead ?? _all).Length > 0;

    /// <summary>Dispose the answer to stop listening; <c>.AddTo(this)</c> does that with the component.</summary>
    public IDisposable Add(Action<T> listener)
    {
        _all = [.. _all, listener];
        return R3.Disposable.Create(() => Remove(listener));
    }

    public void Remove(Action<T> listener)
    {
        var at = Array.LastIndexOf(_all, listener);
        if (at >= 0) _all = [.. _all[..at], .. _all[(at + 1)..]];
    }

    public void Clear() => _all = [];

    /// <summary>Only this one is told, until the answer is disposed. The others stay, and may come and go meanwhile.</summary>
    public IDisposable Replace(Action<T> listener)
    {
        var before = _instead;
        _instead = [listener];
        return R3.Disposable.Create(() => _instead = before);
    }

    /// <summary>Tells everybody; an error of one is logged and hurts no other.</summary>
    public void Tell(T what)
    {
        foreach (var listener in _instead ?? _all)
            try
            {
                listener(what);
            }
            catch (Exception error)
            {
                Log.Error($"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}: {error}");
            }
    }
}
