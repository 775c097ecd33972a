namespace Eightfold;

/// <summary>
/// Handle of a pooled object, for owners who may return the object late. By then it may have returned by itself and be
/// in use elsewhere.
/// </summary>
public readonly struct Lent(SceneObject copy)
{
    private readonly int _generation = copy.Generation;

    /// <summary>The object; null if it has been returned to the pool.</summary>
    [AliveOrNull]
    public SceneObject? Copy => copy.OrNull() is { ActiveSelf: true } own && own.Generation == _generation ? own : null;

    public void GiveBack()
    {
        if (Copy is { } own) SmartPool.Instance.Despawn(own);
    }
}
