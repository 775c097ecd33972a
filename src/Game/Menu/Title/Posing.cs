namespace Eightfold;

/// <summary>Lets the <see cref="Skeleton"/> of its object stand there and breathe.</summary>
public sealed class Posing : SceneComponent
{
    /// <summary>What it plays, round and round.</summary>
    public string Animation { get; set; } = "home";

    /// <summary>Seconds by which it is ahead, so that neighbours don't breathe together.</summary>
    public float Ahead { get; set; }

    protected override void OnActivated()
    {
        if (Object.Get<Skeleton>() is { } skeleton) skeleton.Set(0, Animation, loop: true).Time = Ahead;
    }
}
