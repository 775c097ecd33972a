namespace Eightfold;

/// <summary>Plays a sound or music when its object is created. Without a clip, the scene's music is played.</summary>
public sealed class PlaySoundOnAwake : SceneComponent
{
    public SoundGroup Channel { get; set; } = SoundGroup.Music;

    public SoundClip? AudioClip { get; set; }

    protected override void OnCreated()
    {
        if (Channel == SoundGroup.Music) SoundManager.Instance.PlayMusic(AudioClip);
        else SoundManager.Instance.PlayClip(AudioClip);
    }
}
