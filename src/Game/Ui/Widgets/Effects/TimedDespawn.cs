namespace Eightfold;

/// <summary>Despawns its object some seconds after each activation. A pooled object returns to its pool.</summary>
public sealed class TimedDespawn : SceneComponent
{
    public float LifetimeSeconds { get; set; } = 10;

    protected override void OnActivated() => After(Wait.Seconds(LifetimeSeconds), () => SmartPool.Instance.Despawn(Object));
}
