namespace Eightfold;

/// <summary>Plays the sounds of a unit or object. Its template defines them by name.</summary>
public sealed class SoundController : SceneComponent
{
    private readonly Dictionary<string, double> _cooldownEndTimes = [];

    private SoundSource _oneShotSource = null!;
    private SoundSource _sharedSource = null!;

    /// <summary>Sounds by name, such as "landing" or "attack".</summary>
    public Dictionary<string, NamedSound> Sounds { get; } = [];

    /// <summary>Plays a sound. Does nothing if there is no such sound, or while its cooldown lasts.</summary>
    public void Play(string name)
    {
        if (!Sounds.TryGetValue(name, out var sound) || World.Time.Now < _cooldownEndTimes.GetValueOrDefault(name)) return;
        if (sound.CooldownSeconds > 0) _cooldownEndTimes[name] = World.Time.Now + sound.CooldownSeconds;
        if (sound.DelaySeconds > 0) PlayLater(sound);
        else Play(sound);
    }

    /// <summary>Replaces the sounds with those of a costume, or of the default costume. Sounds without a replacement are kept.</summary>
    public void UseCostumeSounds(int costumeId, int defaultCostumeId)
    {
        foreach (var (name, sound) in Sounds)
            sound.CostumeClip = GameAssetPaths.CostumeSounds.Get<SoundClip>(costumeId, name)
                ?? GameAssetPaths.CostumeSounds.Get<SoundClip>(defaultCostumeId, name);
    }

    public void Play(UnitSound sound)
    {
        if (IsOneShot(sound))
        {
            _oneShotSource.PlayOnce(sound.ChooseClip());
            return;
        }
        if (sound.ChooseClip() is not { } clip) return;
        (_sharedSource.Clip, _sharedSource.Loops, _sharedSource.IsPositional) = (clip, sound.IsLoopSound, sound.Is3DSound);
        _sharedSource.Play();
    }

    /// <summary>Stops the sound and all others that share its source.</summary>
    public void Stop(UnitSound sound) => (IsOneShot(sound) ? _oneShotSource : _sharedSource).Stop();

    public void StopAll()
    {
        _oneShotSource.Stop();
        _sharedSource.Stop();
    }

    public void Pause()
    {
        _oneShotSource.Pause();
        _sharedSource.Pause();
    }

    public void Resume()
    {
        _oneShotSource.Resume();
        _sharedSource.Resume();
    }

    protected override void OnCreated()
    {
        _oneShotSource = Object.Add<SoundSource>();
        _sharedSource = Object.Add<SoundSource>();
    }

    /// <summary>Resets the cooldowns.</summary>
    protected override void OnActivated() => _cooldownEndTimes.Clear();

    /// <summary>A method of its own, so that the closure is only allocated for delayed sounds.</summary>
    private void PlayLater(NamedSound sound) => this.InvokeAfter(sound.DelaySeconds, () => Play(sound));

    /// <summary>
    /// Whether the sound plays on the one-shot source, where sounds can overlap. All looping and positional sounds
    /// share the other source, which plays one at a time.
    /// </summary>
    private static bool IsOneShot(UnitSound sound) => !sound.IsLoopSound && !sound.Is3DSound;
}

/// <summary>Sound that is played by name.</summary>
public sealed class NamedSound : UnitSound
{
    public float DelaySeconds { get; set; }

    public float CooldownSeconds { get; set; }
}
