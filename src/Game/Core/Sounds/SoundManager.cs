namespace Eightfold;

/// <summary>The sounds of the interface, the music, and the volumes that the player set for both.</summary>
public sealed class SoundManager : SingletonMonoDontDestroy<SoundManager>
{
    /// <summary>In decibels: nothing is heard.</summary>
    private const float SoundOffVolume = -100;

    /// <summary>A piece always begins at its first bar: who leafs through pages would hear nothing but beginnings.</summary>
    private const float SecondsToSettle = 1;

    private Routine? _comingMusic;

    /// <summary>The music that belongs to the scene, for whoever starts it there.</summary>
    public static SoundClip? BgmAudio { get; set; }

    /// <summary>What is heard for a type; of several clips one is drawn each time.</summary>
    public Dictionary<TypeSoundSE, SoundClip[]> Sounds { get; } = [];

    /// <summary>The volumes in decibels between which the player's settings move.</summary>
    public float MinDbBgmVolume { get; set; }

    /// <inheritdoc cref="MinDbBgmVolume"/>
    public float MaxDbBgmVolume { get; set; }

    /// <inheritdoc cref="MinDbBgmVolume"/>
    public float MinDbSfxVolume { get; set; }

    /// <inheritdoc cref="MinDbBgmVolume"/>
    public float MaxDbSfxVolume { get; set; }

    [FromTemplate]
    private SoundSource AudioPlaySE { get; set; } = null!;

    /// <summary>Plays a sound over those that play already.</summary>
    /// <returns>Its length in seconds; 0 when there is none.</returns>
    public float PlayAudioSE(TypeSoundSE typeSound, bool stopPrevious = false)
    {
        var clip = Draw(typeSound);
        if (stopPrevious) StopSoundSE();
        PlayAudioFile(clip);
        return clip?.Length ?? 0;
    }

    public void PlayAudioFile(SoundClip? clip) => AudioPlaySE.PlayOnce(clip);

    /// <summary>Changes over to a piece of music.</summary>
    /// <returns>Its length in seconds; 0 when there is none.</returns>
    public float PlayAudioBGM(TypeSoundSE typeSound)
    {
        if (Draw(typeSound) is not { } clip) return 0;
        PlayAudioBGM(clip);
        return clip.Length;
    }

    /// <summary>Changes over to this music, or to that of the scene.</summary>
    public void PlayAudioBGM(SoundClip? inputAudioClip = null)
    {
        _comingMusic?.Stop();
        var (music, clip) = (World.Sound.Music, inputAudioClip ?? BgmAudio);
        // A battle that fades its music out doesn't silence what comes next, not even the same piece again.
        if (clip != music.Clip && music.Volume == 0) music.Stop(0);
        music.Fade(1, 1);
        music.Play(clip);
    }

    /// <summary>The same, unless other music is asked for within a second, or the next scene has begun: it has its own.</summary>
    public void PlayOnceSettled(SoundClip? music)
    {
        _comingMusic?.Stop();
        var scene = World.Scenes.Current;
        _comingMusic = After(Wait.RealSeconds(SecondsToSettle), () =>
        {
            if (World.Scenes.Current == scene) PlayAudioBGM(music);
        });
    }

    public void StopAudioBGM() => World.Sound.Music.Stop();

    public void StopSoundSE() => AudioPlaySE.Stop();

    public void StopAllSound()
    {
        StopAudioBGM();
        StopSoundSE();
    }

    /// <summary>Fades the music in or out, during a pause too. A new fade takes the place of the running one.</summary>
    public void BgmFade(bool fadeIn, float duration, Action? finishFade = null) =>
        World.Sound.Music.Fade(fadeIn ? 1 : 0, duration, finishFade);

    /// <summary>Takes over the volume of the music from the player's settings.</summary>
    public void SetCurrentBgmVolume() => World.Sound.SetVolume(
        SoundGroup.Music, CalculateDb(PlayerLocalData.Instance.CalculateCurrentPercentBGMVolume(), MinDbBgmVolume, MaxDbBgmVolume));

    /// <summary>The same for all other sounds.</summary>
    public void SetCurrentVfxVolume() => World.Sound.SetVolume(
        SoundGroup.Effects, CalculateDb(PlayerLocalData.Instance.CalculateCurrentPercentSFXVolume(), MinDbSfxVolume, MaxDbSfxVolume));

    /// <summary>All sounds turn dull and slow, as game time does at the end of a battle.</summary>
    public void TranslateToSlowMotionSnapshot() => World.Sound.SlowMotion = true;

    public void TranslateToMainSnapshot() => World.Sound.SlowMotion = false;

    protected override void OnCreated()
    {
        SetCurrentVfxVolume();
        SetCurrentBgmVolume();
    }

    private SoundClip? Draw(TypeSoundSE typeSound) =>
        Sounds.GetValueOrDefault(typeSound) is { Length: > 0 } clips ? clips[RandNumber.Random(0, clips.Length)] : null;

    /// <summary>The first half of the way covers three quarters of the range, as the ear wants it.</summary>
    private static float CalculateDb(float percentVolume, float min, float max) => percentVolume switch
    {
        <= 0 => SoundOffVolume,
        <= 0.5f => min + (max - min) * 1.5f * percentVolume,
        _ => min + (max - min) * (0.75f + 0.5f * (percentVolume - 0.5f)),
    };
}
