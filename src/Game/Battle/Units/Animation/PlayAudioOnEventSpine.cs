namespace Eightfold;

/// <summary>Plays a sound when an animation of its skeleton comes to an event.</summary>
public sealed class PlayAudioOnEventSpine : SceneComponent
{
    private IDisposable? _hook;

    public List<AudioEventData> AudioEventData { get; } = [];

    protected override void OnActivated() => Start(Listen());

    protected override void OnDeactivated()
    {
        _hook?.Dispose();
        _hook = null;
    }

    /// <summary>Whoever takes it from the pool may give its skeleton other data first, which forgets its listeners.</summary>
    private IEnumerator<Wait> Listen()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        if (Object.Get<Skeleton>() is { } skeleton) _hook = skeleton.EventReached.Add(happened => Hear(happened.Name));
    }

    /// <summary>The first that names the event counts, also when it is silent.</summary>
    private void Hear(string eventName)
    {
        foreach (var data in AudioEventData)
            if (data.Event == eventName)
            {
                SoundManager.Instance.PlayAudioFile(data.Clip);
                return;
            }
    }
}

public sealed class AudioEventData
{
    public string Event { get; set; } = "";

    public SoundClip? Clip { get; set; }
}
