namespace Eightfold;

/// <summary>Mode of the battle that is being started or fought. Keeps its value until the next battle is started.</summary>
public sealed class ModeManager : SingletonMonoDontDestroy<ModeManager>
{
    public TypeMode CurrentModePlay { get; set; }

    /// <summary>In a <see cref="TypeMode.TryCostumeMode"/>, what the player tries out: 0 for a costume, 1 for a hero.</summary>
    public int ModeId { get; set; }

    /// <summary>Whether heroes fight heroes, so that the player's own need a marker.</summary>
    public bool IsFightingMode { get; set; }
}
