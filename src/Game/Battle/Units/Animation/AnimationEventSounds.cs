namespace Eightfold;

/// <summary>Plays sounds on animation events of the skeleton.</summary>
public sealed class AnimationEventSounds : SceneComponent
{
    private IDisposable? _subscription;

    public List<AudioEventData> AudioEventData { get; } = [];

    protected override void OnActivated() => Start(Listen());

    protected override void OnDeactivated()
    {
        _subscription?.Dispose();
        _subscription = null;
    }

    /// <summary>
    /// Subscribes to the skeleton's events. Waits for the end of the next frame first, because the skeleton's data may be
    /// replaced just after the object was taken from the pool, and that removes all event handlers.
    /// </summary>
    private IEnumerator<Wait> Listen()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        if (Object.Get<Skeleton>() is { } skeleton) _subscription = skeleton.EventReached.Add(animationEvent => PlaySound(animationEvent.Name));
    }

    /// <summary>Plays the sound of the first matching entry. An entry without a clip mutes the event.</summary>
    private void PlaySound(string eventName)
    {
        foreach (var data in AudioEventData)
            if (data.Event == eventName)
            {
                SoundManager.Instance.PlayClip(data.Clip);
                return;
            }
    }
}

public sealed class AudioEventData
{
    public string Event { get; set; } = "";

    public SoundClip? Clip { get; set; }
}
