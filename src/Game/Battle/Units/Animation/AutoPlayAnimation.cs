namespace Eightfold;

/// <summary>Plays one animation of the skeleton as soon as the object is visible.</summary>
public sealed class AutoPlayAnimation : SceneComponent
{
    public string AnimationName { get; set; } = "";

    public bool IsLoop { get; set; }

    /// <summary>Start time in the animation, in seconds. Prevents neighbouring objects from moving in sync.</summary>
    public float StartTime { get; set; }

    /// <summary>Whether the animation starts in the next frame. Set it to true to restart the animation.</summary>
    public bool StartsNextFrame { get; set; } = true;

    protected override void OnFirstFrame() => StartIfDue();

    protected override void OnEveryFrame() => StartIfDue();

    private void StartIfDue()
    {
        if (!StartsNextFrame) return;
        StartsNextFrame = false;
        var skeleton = Object.Get<Skeleton>()!;
        if (skeleton.GetLengthSeconds(AnimationName) > 0) skeleton.Play(0, AnimationName, IsLoop).Time = StartTime;
    }
}
