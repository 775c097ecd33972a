namespace Eightfold;

/// <summary>
/// Handle of a pooled object, for owners who may return the object late. By then it may have returned by itself and be
/// in use elsewhere.
/// </summary>
public readonly struct PoolHandle(SceneObject pooledObject)
{
    private readonly int _generation = pooledObject.Generation;

    /// <summary>The object; null if it has been returned to the pool.</summary>
    [AliveOrNull]
    public SceneObject? Object => pooledObject.OrNull() is { ActiveSelf: true } current && current.Generation == _generation ? current : null;

    public void Return()
    {
        if (Object is { } current) SmartPool.Instance.Despawn(current);
    }
}
