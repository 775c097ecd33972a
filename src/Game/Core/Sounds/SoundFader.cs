namespace Eightfold;

/// <summary>Fades the volume of a sound source.</summary>
public static class SoundFader
{
    /// <summary>Routine that fades to the target volume, in game time.</summary>
    public static IEnumerator<Wait> Fade(SoundSource audioSource, float fadeDelay, float duration, float targetVolume)
    {
        if (fadeDelay > 0) yield return Wait.Seconds(fadeDelay);
        var start = audioSource.Volume;
        for (var time = 0f; time < duration;)
        {
            yield return Wait.NextFrame;
            time += World.Time.Delta;
            audioSource.Volume = float.Lerp(start, targetVolume, Math.Min(1, time / duration));
        }
        audioSource.Volume = targetVolume;
    }
}
