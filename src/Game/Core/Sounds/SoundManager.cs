using R3;

namespace Eightfold;

/// <summary>The sounds of the interface, the music, and the volumes that the player set for both.</summary>
public sealed class SoundManager : SingletonMonoDontDestroy<SoundManager>
{
    /// <summary>The music of the scene, which it starts when it is ready.</summary>
    public static SoundClip? BgmAudio { get; set; }

    public static ReactiveProperty<bool> IsBgmOff { get; } = new();

    public static ReactiveProperty<bool> IsSfxOff { get; } = new();

    /// <summary>Plays a sound over those that play already.</summary>
    /// <returns>Its length in seconds; 0 when there is none.</returns>
    public float PlayAudioSE(TypeSoundSE typeSound, bool stopPrevious = false) => throw new NotImplementedException();

    /// <summary>Changes over to a piece of music.</summary>
    /// <returns>Its length in seconds; 0 when there is none.</returns>
    public float PlayAudioBGM(TypeSoundSE typeSound) => throw new NotImplementedException();

    /// <summary>Plays this music, or that of the scene.</summary>
    public void PlayAudioBGM(SoundClip? inputAudioClip = null) => throw new NotImplementedException();

    public void PlayAudioFile(SoundClip? clip) => throw new NotImplementedException();

    public void StopAudioBGM() => throw new NotImplementedException();

    public void StopSoundSE() => throw new NotImplementedException();

    public void StopAllSound() => throw new NotImplementedException();

    /// <summary>Fades the music in or out, also while the game is paused; a new fade takes the place of the running one.</summary>
    public void BgmFade(bool fadeIn, float duration, Action? finishFade = null) => throw new NotImplementedException();

    /// <summary>Takes over the volume of the music from the player's settings.</summary>
    public void SetCurrentBgmVolume() => throw new NotImplementedException();

    /// <summary>The same for all other sounds.</summary>
    public void SetCurrentVfxVolume() => throw new NotImplementedException();

    public void PauseAllSoundSE() => throw new NotImplementedException();

    public void UnPauseAllSoundSE() => throw new NotImplementedException();

    public void TranslateToSlowMotionSnapshot() => throw new NotImplementedException();

    public void TranslateToMainSnapshot() => throw new NotImplementedException();
}
