namespace Eightfold;

/// <summary>Lets a unit do the same thing round and round.</summary>
public sealed class Performer : SceneComponent
{
    public string Animation { get; set; } = "idle";

    protected override void OnActivated() => Object.Get<Skeleton>()!.Set(0, Animation, loop: true);
}
