namespace Eightfold;

/// <summary>Runs the game at a fifth of its speed while active.</summary>
public sealed class SlowMotion : SceneComponent
{
    protected override void OnActivated() => World.Time.Scale.Request(nameof(SlowMotion), 0.2f, Object);
}
