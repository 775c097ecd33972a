namespace Eightfold;

/// <summary>Changes of a source over time.</summary>
public static class SoundEffect
{
    /// <summary>A routine that brings the volume to another one, in game time.</summary>
    public static IEnumerator<Wait> CoStartFade(SoundSource audioSource, float fadeDelay, float duration, float targetVolume)
    {
        var start = audioSource.Volume;
        if (fadeDelay > 0) yield return Wait.Seconds(fadeDelay);
        for (var time = 0f; time < duration;)
        {
            yield return Wait.NextFrame;
            time += World.Time.Delta;
            audioSource.Volume = float.Lerp(start, targetVolume, Math.Min(1, time / duration));
        }
        audioSource.Volume = targetVolume;
    }
}
