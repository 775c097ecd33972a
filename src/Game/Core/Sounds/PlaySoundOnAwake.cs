namespace Eightfold;

/// <summary>Plays a sound when its object comes into being; as music, that of the scene unless it has one of its own.</summary>
public sealed class PlaySoundOnAwake : SceneComponent
{
    public SoundGroup Channel { get; set; } = SoundGroup.Music;

    public SoundClip? AudioClip { get; set; }

    protected override void OnCreated()
    {
        if (Channel == SoundGroup.Music) SoundManager.Instance.PlayAudioBGM(AudioClip);
        else SoundManager.Instance.PlayAudioFile(AudioClip);
    }
}
