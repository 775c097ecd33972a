namespace Eightfold;

/// <summary>Mode of the battle that is being started or fought. Keeps its value until the next battle is started.</summary>
public sealed class ModeManager : PersistentSingleton<ModeManager>
{
    public TypeMode CurrentMode { get; set; }

    /// <summary>In <see cref="TypeMode.TryCostumeMode"/>, 0 if the player tries out a costume, 1 for a hero.</summary>
    public int TryoutKind { get; set; }

    /// <summary>Whether heroes fight heroes. The player's own heroes then have a marker.</summary>
    public bool IsDuel { get; set; }
}
