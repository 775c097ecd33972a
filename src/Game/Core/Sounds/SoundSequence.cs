namespace Eightfold;

/// <summary>Plays a list of sounds one after another. A looping sound has to be the last.</summary>
public sealed class SoundSequence : SceneComponent
{
    private int _currentSoundIndex = -1;

    public List<SoundElement> ListSound { get; } = [];

    [FromTemplate] private SoundSource AudioSource { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        if (_currentSoundIndex >= ListSound.Count || AudioSource.IsPlaying || ++_currentSoundIndex >= ListSound.Count) return;
        var sound = ListSound[_currentSoundIndex];
        (AudioSource.Clip, AudioSource.Loops) = (sound.AudioClip, sound.IsLoop);
        AudioSource.Play();
        if (sound.FadeIn is { } fadeIn) Start(SoundFader.Fade(AudioSource, fadeIn.Delay, fadeIn.Duration, fadeIn.Volume));
        if (sound.FadeOut is { } fadeOut) Start(SoundFader.Fade(AudioSource, fadeOut.Delay, fadeOut.Duration, fadeOut.Volume));
    }
}

/// <summary>Sound in a list, with optional fades.</summary>
public sealed class SoundElement
{
    public SoundClip? AudioClip { get; set; }

    public bool IsLoop { get; set; }

    public SoundFade? FadeIn { get; set; }

    public SoundFade? FadeOut { get; set; }
}

/// <summary>Fade to a volume. The delay is counted from the start of the sound. All times are in seconds.</summary>
public sealed class SoundFade
{
    public float Delay { get; set; }

    public float Duration { get; set; }

    public float Volume { get; set; }
}
