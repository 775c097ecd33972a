namespace Eightfold;

/// <summary>Sound of a unit: a fixed clip, or a random one.</summary>
public class UnitSound
{
    public SoundClip? AudioClip { get; set; }

    /// <summary>Random clips, used if there is no <see cref="AudioClip"/>.</summary>
    public SoundRandom[] Sounds { get; set; } = [];

    /// <summary>Whether the sound loops until it is stopped or replaced.</summary>
    public bool IsLoopSound { get; set; }

    /// <summary>Whether the sound is positional.</summary>
    public bool Is3DSound { get; set; }

    /// <summary>Clip of the current costume, which replaces all others. Null for none.</summary>
    internal SoundClip? CostumeClip { get; set; }

    internal SoundClip? ChooseClip() => CostumeClip ?? AudioClip ?? SoundRandom.Choose(Sounds);
}

/// <summary>Clip with its probability in percent. The rest up to 100 is the probability of silence, which is always at least 1.</summary>
public sealed class SoundRandom
{
    public SoundClip? AudioClip { get; set; }

    public float Rate { get; set; }

    internal static SoundClip? Choose(SoundRandom[] sounds)
    {
        var roll = (float)RandNumber.Random(0, 100);
        foreach (var sound in sounds)
        {
            if (roll > 0 && roll <= sound.Rate) return sound.AudioClip;
            roll -= sound.Rate;
        }
        return null;
    }
}
