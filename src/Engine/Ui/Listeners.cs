namespace Eightfold.Engine;

/// <summary>Who is told of something, in the order of coming. All can be put aside for a while and brought back.</summary>
public sealed class Listeners<T>
{
    private Action<T>[] _all = [];

    /// <summary>Dispose the answer to stop listening; <c>.AddTo(Lifetime)</c> does that with the component.</summary>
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

    /// <summary>Puts this one in the place of all others until the answer is disposed.</summary>
    public IDisposable Replace(Action<T> listener)
    {
        var aside = _all;
        _all = [listener];
        return R3.Disposable.Create(() => _all = aside);
    }

    /// <summary>Tells everybody; an error of one is logged and hurts no other.</summary>
    public void Tell(T what)
    {
        foreach (var listener in _all)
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
