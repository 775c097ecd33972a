namespace Eightfold;

/// <summary>The voice of a unit or thing. What it says at each moment stands in its template, by name.</summary>
public sealed class SoundController : SceneComponent
{
    private readonly Dictionary<string, double> _silentUntil = [];

    private SoundSource _once = null!;
    private SoundSource _common = null!;

    /// <summary>"landing", "attack" …</summary>
    public Dictionary<string, NamedSound> Sounds { get; } = [];

    /// <summary>Says something. Without such a sound it keeps silent.</summary>
    public void Play(string name)
    {
        if (!Sounds.TryGetValue(name, out var sound) || World.Time.Now < _silentUntil.GetValueOrDefault(name)) return;
        if (sound.Pause > 0) _silentUntil[name] = World.Time.Now + sound.Pause;
        if (sound.Delay > 0) PlayLater(sound);
        else PlayAudioFileGeneral(sound);
    }

    /// <summary>Takes over what a costume sounds like, or his own clothes where it has no such sound; the rest stays as it is.</summary>
    public void Dress(int costumeId, int defaultCostumeId)
    {
        foreach (var (name, sound) in Sounds)
            sound.Worn = GameLoaders.HeroCostumeSound.Get<SoundClip>(costumeId, name) ?? GameLoaders.HeroCostumeSound.Get<SoundClip>(defaultCostumeId, name);
    }

    public void PlayAudioFileGeneral(UnitSound sound)
    {
        if (IsOnce(sound))
        {
            _once.PlayOnce(sound.Draw());
            return;
        }
        if (sound.Draw() is not { } clip) return;
        (_common.Clip, _common.Loop, _common.InWorld) = (clip, sound.IsLoopSound, sound.Is3DSound);
        _common.Play();
    }

    /// <summary>Ends it, and whatever else comes from the same source.</summary>
    public void StopAudioFile(UnitSound sound) => (IsOnce(sound) ? _once : _common).Stop();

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

    protected override void OnCreated()
    {
        _once = Object.Add<SoundSource>();
        _common = Object.Add<SoundSource>();
    }

    /// <summary>Who comes back has everything to say again.</summary>
    protected override void OnActivated() => _silentUntil.Clear();

    /// <summary>Stands apart, so that only who waits leaves something to collect.</summary>
    private void PlayLater(NamedSound sound) => this.StartDelayMethod(sound.Delay, () => PlayAudioFileGeneral(sound));

    /// <summary>Over what is heard already; what goes on or has a place of its own needs a source for itself.</summary>
    private static bool IsOnce(UnitSound sound) => !sound.IsLoopSound && !sound.Is3DSound;
}

/// <summary>A sound that is asked for by its name.</summary>
public sealed class NamedSound : UnitSound
{
    /// <summary>Seconds from being asked until it is heard.</summary>
    public float Delay { get; set; }

    /// <summary>Seconds for which it isn't played again.</summary>
    public float Pause { get; set; }
}
