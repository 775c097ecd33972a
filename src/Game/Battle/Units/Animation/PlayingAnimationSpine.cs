namespace Eightfold;

/// <summary>Lets its skeleton play one animation as soon as it is seen.</summary>
public sealed class PlayingAnimationSpine : SceneComponent
{
    public string AnimationName { get; set; } = "";

    public bool IsLoop { get; set; }

    /// <summary>Seconds by which it is ahead, so that neighbours don't breathe together.</summary>
    public float Ahead { get; set; }

    /// <summary>It hasn't begun yet. Set again, it begins anew.</summary>
    public bool CanPlayAnim { get; set; } = true;

    protected override void OnEveryFrame()
    {
        if (!CanPlayAnim) return;
        CanPlayAnim = false;
        var skeleton = Object.Get<Skeleton>()!;
        if (skeleton.Length(AnimationName) > 0) skeleton.Set(0, AnimationName, IsLoop).Time = Ahead;
    }
}
