namespace Eightfold;

/// <summary>As long as it is on, the game runs at a fifth of its speed.</summary>
public sealed class SlowMotion : SceneComponent
{
    protected override void OnActivated() => World.Time.Scale.Request(nameof(SlowMotion), 0.2f, Object);
}
