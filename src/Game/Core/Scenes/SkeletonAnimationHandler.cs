namespace Eightfold;

/// <summary>A thing of the scenery that moves. Far from the hero it neither moves nor is drawn.</summary>
public sealed class SkeletonAnimationHandler : SceneComponent
{
    /// <summary>World units to either side of the hero.</summary>
    private const float ActiveAnimationRange = 60;

    private CameraRig? _rig;
    private string? _eventName;
    private Action? _callback;

    public Skeleton Animation { get; set; } = null!;

    /// <summary>What it plays. Written in the template, it goes round from the beginning, and no two things are in step.</summary>
    public string AnimationName { get; set; } = "";

    /// <param name="callBackEventName">The event of the animation at which <paramref name="callback"/> is called.</param>
    public TrackEntry PlayAnimation(string animationName, bool loop, string? callBackEventName = null, Action? callback = null)
    {
        (AnimationName, _eventName, _callback) = (animationName, callBackEventName, callback);
        Animation.ClearAll();
        return Animation.Set(0, animationName, loop);
    }

    protected override void OnCreated()
    {
        Animation.EventReached.Add(Hear);
        if (AnimationName.Length > 0) PlayAnimation(AnimationName, loop: true).Time = RandNumber.Cosmetic.NextSingle() * Animation.Length(AnimationName);
    }

    /// <summary>The camera follows the hero: without either, the thing is always awake.</summary>
    protected override void OnFirstFrame() => _rig = World.Scenes.Find<CameraRig>();

    protected override void OnEveryFrame()
    {
        if (_rig == null || _rig.Target == null) return;
        Animation.Enabled = MathF.Abs(_rig.Target.Position.X - Transform.Position.X) < ActiveAnimationRange;
    }

    private void Hear(SkeletonEvent happened)
    {
        if (happened.Name == "vibration_normal" && _rig != null) _rig.Shake(ShakeStrength.Normal);
        if (happened.Name == _eventName) _callback?.Invoke();
    }
}
