namespace Eightfold;

/// <summary>Lets the sounds of a unit follow its animations. Stands beside its <see cref="SoundController"/>, above or on its skeleton.</summary>
public sealed class PlayingSoundByAnimationController : SceneComponent
{
    private SoundController _sounds = null!;
    private Skeleton _skeleton = null!;
    private string _currentAnim = "";

    public List<SoundTrigger> SoundTriggers { get; } = [];

    protected override void OnCreated()
    {
        _sounds = Object.Get<SoundController>() ?? Object.Add<SoundController>();
        _skeleton = Object.GetInChildren<Skeleton>(includeInactive: true)!;
        _skeleton.Started.Add(OnStarted).AddTo(this);
        _skeleton.Happened.Add(OnHappened).AddTo(this);
        _skeleton.Completed.Add(OnCompleted).AddTo(this);
        _skeleton.Ended.Add(OnEnded).AddTo(this);
    }

    private void OnStarted(TrackEntry entry)
    {
        _currentAnim = entry.Name;
        foreach (var trigger in SoundTriggers)
            if (trigger.Anim == entry.Name)
                Fire(trigger);
    }

    private void OnHappened(SkeletonEvent happening)
    {
        foreach (var trigger in SoundTriggers)
            if (trigger.Event == happening.Name)
                Fire(trigger);
    }

    private void OnCompleted(TrackEntry entry)
    {
        if (!entry.Loop) return;
        foreach (var trigger in SoundTriggers)
            if (trigger.IsLoopAnim && trigger.Anim == entry.Name)
                Fire(trigger);
    }

    private void OnEnded(TrackEntry entry)
    {
        if (!SoundTriggers.Exists(trigger => trigger.IsStopSoundWhenEndAnimation && trigger.Anim == entry.Name)) return;
        StopRoutines();
        _sounds.FinishAllSound();
    }

    private void Fire(SoundTrigger trigger)
    {
        foreach (var seconds in trigger.PlayTimes)
            if (seconds <= 0) Play(trigger);
            else this.StartDelayMethod(seconds / _skeleton.TimeScale, () =>
            {
                if (trigger.Anim == "" || trigger.Anim == _currentAnim) Play(trigger);
            });
    }

    private void Play(SoundTrigger trigger) =>
        _sounds.PlayAudioFileGeneral(SoundController.Draw(trigger.Sounds), trigger.IsLoopSound, trigger.Is3DSound);
}

/// <summary>A sound that belongs to an animation or to an event in one.</summary>
public sealed class SoundTrigger
{
    public string Anim { get; set; } = "";

    public string Event { get; set; } = "";

    /// <summary>One is drawn each time.</summary>
    public SoundClip[] Sounds { get; set; } = [];

    /// <summary>Seconds of the animation after which it is played; given up when another animation comes first.</summary>
    public float[] PlayTimes { get; set; } = [0];

    /// <summary>Again with each round of the animation.</summary>
    public bool IsLoopAnim { get; set; }

    public bool IsLoopSound { get; set; }

    /// <summary>Heard from where the unit stands.</summary>
    public bool Is3DSound { get; set; }

    public bool IsStopSoundWhenEndAnimation { get; set; }
}
