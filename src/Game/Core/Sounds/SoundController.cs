namespace Eightfold;

/// <summary>The voice of a unit or thing. What it says at each moment stands in its template, by name.</summary>
public sealed class SoundController : SceneComponent
{
    private SoundSource _once = null!;
    private SoundSource _common = null!;

    /// <summary>"landing", "attack" …; of several clips one is drawn each time.</summary>
    public Dictionary<string, SoundClip[]> Sounds { get; } = [];

    /// <summary>Says something once, over what is said already. Without such a sound it keeps silent.</summary>
    public void Play(string sound) => PlayAudioFileGeneral(Draw(Sounds.GetValueOrDefault(sound)));

    /// <param name="loop">Goes on until <see cref="FinishAllSound"/> or the next such sound.</param>
    /// <param name="is3DSound">Heard from where it stands.</param>
    public void PlayAudioFileGeneral(SoundClip? clip, bool loop = false, bool is3DSound = false)
    {
        if (!loop && !is3DSound)
        {
            _once.PlayOnce(clip);
            return;
        }
        (_common.Clip, _common.Loop, _common.InWorld) = (clip, loop, is3DSound);
        _common.Play();
    }

    public void FinishAllSound()
    {
        _once.Stop();
        _common.Stop();
    }

    public void PauseAudio()
    {
        _once.Pause();
        _common.Pause();
    }

    public void UnPauseAudio()
    {
        _once.Resume();
        _common.Resume();
    }

    internal static SoundClip? Draw(SoundClip[]? clips) => clips is { Length: > 0 } ? clips[RandNumber.Random(0, clips.Length)] : null;

    protected override void OnCreated()
    {
        _once = Object.Add<SoundSource>();
        _common = Object.Add<SoundSource>();
    }
}
