namespace Eightfold;

/// <summary>What is heard at some moment: always the same, or one of several by its chance.</summary>
public class UnitSound
{
    public SoundClip? AudioClip { get; set; }

    /// <summary>One is drawn each time; for moments without an <see cref="AudioClip"/>.</summary>
    public SoundRandom[] Sounds { get; set; } = [];

    /// <summary>Goes on until it is stopped or another such sound begins.</summary>
    public bool IsLoopSound { get; set; }

    /// <summary>Heard from where the unit stands.</summary>
    public bool Is3DSound { get; set; }

    /// <summary>What it is in the costume that is worn; null where that changes nothing.</summary>
    internal SoundClip? Worn { get; set; }

    internal SoundClip? Draw() => Worn ?? AudioClip ?? SoundRandom.Draw(Sounds);
}

/// <summary>A sound and how often it is drawn, in percent. Where they add up to less than a hundred, nothing is heard now and then.</summary>
public sealed class SoundRandom
{
    public SoundClip? AudioClip { get; set; }

    public float Rate { get; set; }

    internal static SoundClip? Draw(SoundRandom[] sounds)
    {
        var draw = (float)RandNumber.Random(0, 100);
        foreach (var sound in sounds)
        {
            if (draw > 0 && draw <= sound.Rate) return sound.AudioClip;
            draw -= sound.Rate;
        }
        return null;
    }
}
