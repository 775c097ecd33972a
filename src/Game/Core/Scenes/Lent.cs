namespace Eightfold;

/// <summary>A copy from the pool, for who may give it back late: by then it may have gone by itself, and be somebody else's.</summary>
public readonly struct Lent(SceneObject copy)
{
    private readonly int _generation = copy.Generation;

    /// <summary>Null once it has gone back.</summary>
    [AliveOrNull]
    public SceneObject? Copy => copy.OrNull() is { ActiveSelf: true } own && own.Generation == _generation ? own : null;

    public void GiveBack()
    {
        if (Copy is { } own) SmartPool.Instance.Despawn(own);
    }
}
