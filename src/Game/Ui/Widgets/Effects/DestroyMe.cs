namespace Eightfold;

/// <summary>Goes after a while, each time it is switched on: back to its pool, if it has one.</summary>
public sealed class DestroyMe : SceneComponent
{
    /// <summary>In seconds.</summary>
    public float Deathtimer { get; set; } = 10;

    protected override void OnActivated() => After(Wait.Seconds(Deathtimer), () => SmartPool.Instance.Despawn(Object));
}
