namespace Eightfold;

/// <summary>Animated object of the scenery. Far from the hero, it is neither animated nor drawn.</summary>
public sealed class SceneryAnimation : SceneComponent
{
    /// <summary>Distance from the hero within which the object is active, in world units.</summary>
    private const float ActiveAnimationRange = 60;

    private CameraRig? _rig;
    private string? _eventName;
    private Action? _callback;

    public Skeleton Animation { get; set; } = null!;

    /// <summary>
    /// The current animation. If it is set in the template, it loops and starts at a random time, so that identical
    /// objects don't move in sync.
    /// </summary>
    public string AnimationName { get; set; } = "";

    /// <param name="eventName">The event of the animation at which <paramref name="callback"/> is called.</param>
    public TrackEntry PlayAnimation(string animationName, bool loop, string? eventName = null, Action? callback = null)
    {
        (AnimationName, _eventName, _callback) = (animationName, eventName, callback);
        Animation.ClearAll();
        return Animation.Play(0, animationName, loop);
    }

    protected override void OnCreated()
    {
        Animation.EventReached.Add(OnAnimationEvent);
        if (AnimationName.Length > 0)
            PlayAnimation(AnimationName, loop: true).Time = RandNumber.Cosmetic.NextSingle() * Animation.GetLengthSeconds(AnimationName);
    }

    /// <summary>The camera's target is the hero. Without a camera or a target, the object is always active.</summary>
    protected override void OnFirstFrame() => _rig = World.Scenes.Find<CameraRig>();

    protected override void OnEveryFrame()
    {
        if (_rig == null || _rig.Target == null) return;
        Animation.Enabled = MathF.Abs(_rig.Target.Position.X - Transform.Position.X) < ActiveAnimationRange;
    }

    private void OnAnimationEvent(SkeletonEvent animationEvent)
    {
        if (animationEvent.Name == "vibration_normal" && _rig != null) _rig.Shake(ShakeStrength.Normal);
        if (animationEvent.Name == _eventName) _callback?.Invoke();
    }
}
