namespace Eightfold;

/// <summary>Plays UI sounds and music, and applies the player's volume settings.</summary>
public sealed class SoundManager : PersistentSingleton<SoundManager>
{
    /// <summary>Volume of muted sounds, in decibels.</summary>
    private const float MutedDecibels = -100;

    /// <summary>Delay before music changes on menu pages. Without it, quick browsing would play only the beginning of each track.</summary>
    private const float MusicDelaySeconds = 1;

    private Routine? _delayedMusic;

    /// <summary>Music of the current scene. Played if music is started without a clip.</summary>
    public static SoundClip? SceneMusic { get; set; }

    /// <summary>Clips by type. If there are several, a random one is played.</summary>
    public Dictionary<SoundType, SoundClip[]> Sounds { get; } = [];

    /// <summary>Music volume in decibels just above a setting of 0. At 0, the music is muted.</summary>
    public float MinMusicDecibels { get; set; }

    /// <summary>Music volume in decibels at the maximum setting.</summary>
    public float MaxMusicDecibels { get; set; }

    /// <summary>Volume of all other sounds in decibels just above a setting of 0. At 0, they are muted.</summary>
    public float MinEffectsDecibels { get; set; }

    /// <summary>Volume of all other sounds in decibels at the maximum setting.</summary>
    public float MaxEffectsDecibels { get; set; }

    [FromTemplate] private SoundSource EffectsSource { get; set; } = null!;

    /// <summary>Plays a sound. Others continue, unless they are stopped explicitly.</summary>
    /// <returns>Length of the clip in seconds. 0 if there is none.</returns>
    public float PlaySound(SoundType soundType, bool stopPrevious = false)
    {
        var clip = PickClip(soundType);
        if (stopPrevious) StopSounds();
        PlayClip(clip);
        return clip?.Length ?? 0;
    }

    public void PlayClip(SoundClip? clip) => EffectsSource.PlayOnce(clip);

    /// <summary>Changes the music.</summary>
    /// <returns>Length of the clip in seconds. 0 if there is none.</returns>
    public float PlayMusic(SoundType soundType)
    {
        if (PickClip(soundType) is not { } clip) return 0;
        PlayMusic(clip);
        return clip.Length;
    }

    /// <summary>Changes the music. Null plays the scene's music.</summary>
    public void PlayMusic(SoundClip? requestedClip = null)
    {
        _delayedMusic?.Stop();
        var (music, clip) = (World.Sound.Music, requestedClip ?? SceneMusic);
        // The previous battle may have faded out the music. The new track must be audible, even if it's the same one.
        if (clip != music.Clip && music.Volume == 0) music.Stop(0);
        music.FadeVolume(1, 1);
        music.Play(clip);
    }

    /// <summary>Changes the music after a second, unless other music is requested or the scene changes before.</summary>
    public void PlayMusicDelayed(SoundClip? music)
    {
        _delayedMusic?.Stop();
        var scene = World.Scenes.Current;
        _delayedMusic = After(Wait.RealSeconds(MusicDelaySeconds), () =>
        {
            if (World.Scenes.Current == scene) PlayMusic(music);
        });
    }

    public void StopMusic() => World.Sound.Music.Stop();

    public void StopSounds() => EffectsSource.Stop();

    public void StopAll()
    {
        StopMusic();
        StopSounds();
    }

    /// <summary>Fades the music in or out, also while the game is paused. A new fade replaces the running one.</summary>
    public void FadeMusic(bool fadeIn, float duration, Action? onFinished = null) =>
        World.Sound.Music.FadeVolume(fadeIn ? 1 : 0, duration, onFinished);

    /// <summary>Applies the player's music volume.</summary>
    public void ApplyMusicVolume() => World.Sound.SetVolume(
        SoundGroup.Music, ToDecibels(PlayerLocalData.Instance.GetMusicVolume(), MinMusicDecibels, MaxMusicDecibels));

    /// <summary>Applies the player's volume for all other sounds.</summary>
    public void ApplyEffectsVolume() => World.Sound.SetVolume(
        SoundGroup.Effects, ToDecibels(PlayerLocalData.Instance.GetSoundEffectsVolume(), MinEffectsDecibels, MaxEffectsDecibels));

    /// <summary>Makes all sounds slow and muffled, for slow motion.</summary>
    public void StartSlowMotion() => World.Sound.IsSlowMotion = true;

    public void EndSlowMotion() => World.Sound.IsSlowMotion = false;

    protected override void OnCreated()
    {
        ApplyEffectsVolume();
        ApplyMusicVolume();
    }

    private SoundClip? PickClip(SoundType soundType) =>
        Sounds.GetValueOrDefault(soundType) is { Length: > 0 } clips ? clips[RandNumber.Random(0, clips.Length)] : null;

    /// <summary>Converts a volume setting to decibels. Its lower half covers three quarters of the range, which sounds more even.</summary>
    private static float ToDecibels(float volume, float min, float max) => volume switch
    {
        <= 0 => MutedDecibels,
        <= 0.5f => min + (max - min) * 1.5f * volume,
        _ => min + (max - min) * (0.75f + 0.5f * (volume - 0.5f)),
    };
}
