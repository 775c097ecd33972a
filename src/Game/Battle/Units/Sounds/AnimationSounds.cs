namespace Eightfold;

/// <summary>
/// Plays sounds for animations and animation events of the skeleton on this object or its children. Belongs on the same
/// object as the <see cref="SoundController"/>.
/// </summary>
public sealed class AnimationSounds : SceneComponent
{
    private const float FramesPerSecond = 30;

    private SoundController _sounds = null!;
    private Skeleton _skeleton = null!;
    private string _currentAnim = "";

    public List<SoundTrigger> SoundTriggers { get; } = [];

    /// <summary>Whether the component belongs to a costume. Then the skeleton is on a sibling object.</summary>
    public bool IsOnCostume { get; set; }

    protected override void OnCreated()
    {
        _sounds = Object.GetOrAdd<SoundController>();
        _skeleton = (IsOnCostume ? Transform.Parent!.Object : Object).GetInChildren<Skeleton>(includeInactive: true)!;
        _skeleton.Started.Add(OnStarted).AddTo(this);
        _skeleton.EventReached.Add(OnEvent).AddTo(this);
        _skeleton.Completed.Add(OnCompleted).AddTo(this);
        _skeleton.Ended.Add(OnEnded).AddTo(this);
    }

    private void OnStarted(TrackEntry entry)
    {
        _currentAnim = entry.Name;
        foreach (var trigger in SoundTriggers)
            if (trigger.Anim == entry.Name)
                TriggerSound(trigger);
    }

    private void OnEvent(SkeletonEvent animationEvent)
    {
        foreach (var trigger in SoundTriggers)
            if (trigger.Event == animationEvent.Name)
                TriggerSound(trigger);
    }

    private void OnCompleted(TrackEntry entry)
    {
        if (!entry.Loops) return;
        foreach (var trigger in SoundTriggers)
            if (trigger.IsLoopAnim && trigger.Anim == entry.Name)
                TriggerSound(trigger);
    }

    private void OnEnded(TrackEntry entry)
    {
        foreach (var trigger in SoundTriggers)
        {
            if (!trigger.StopsWithAnimation || trigger.Anim != entry.Name) continue;
            StopRoutines();
            _sounds.Stop(trigger);
            return;
        }
    }

    private void TriggerSound(SoundTrigger trigger)
    {
        foreach (var seconds in trigger.PlayTimes) PlayAfter(seconds, trigger);
        if (trigger.PlayTimes.Length > 0) return;
        foreach (var frame in trigger.Frames) PlayAfter(frame / (_skeleton.TimeScale * FramesPerSecond), trigger);
    }

    private void PlayAfter(float seconds, SoundTrigger trigger)
    {
        if (seconds <= 0) _sounds.Play(trigger);
        else PlayDelayed(seconds, trigger);
    }

    private void PlayDelayed(float seconds, SoundTrigger trigger) => this.InvokeAfter(seconds, () =>
    {
        if (trigger.Anim == "" || trigger.Anim == _currentAnim) _sounds.Play(trigger);
    });
}

/// <summary>Sound that is played for an animation or an animation event.</summary>
public sealed class SoundTrigger : UnitSound
{
    public string Anim { get; set; } = "";

    public string Event { get; set; } = "";

    /// <summary>
    /// Delays in seconds after which the sound is played. A sound with <see cref="Anim"/> is dropped if another
    /// animation has started by then.
    /// </summary>
    public float[] PlayTimes { get; set; } = [];

    /// <summary>Delays in frames of the animation, at 30 frames per second. Used if <see cref="PlayTimes"/> is empty.</summary>
    public int[] Frames { get; set; } = [0];

    /// <summary>Whether the sound is repeated with each loop of the animation.</summary>
    public bool IsLoopAnim { get; set; }

    public bool StopsWithAnimation { get; set; }
}
