namespace Eightfold;

/// <summary>Plays a sound when an animation of its skeleton comes to an event.</summary>
public sealed class PlayAudioOnEventSpine : SceneComponent
{
    public List<AudioEventData> AudioEventData { get; } = [];

    protected override void OnCreated() => Object.Get<Skeleton>()!.Happened.Add(happened => Hear(happened.Name)).AddTo(this);

    private void Hear(string eventName)
    {
        if (!IsActive) return;
        foreach (var data in AudioEventData)
        {
            if (data.Event != eventName) continue;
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
