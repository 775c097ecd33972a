namespace Eightfold;

/// <summary>What is heard for a type; of several clips one is drawn each time.</summary>
public sealed class SoundInfoSE
{
    public TypeSoundSE TypeSound { get; set; }

    public List<SoundClip> Audio { get; } = [];
}
