namespace Eightfold;

/// <summary>The kind of battle that is being started or fought. It stays until the next one is started.</summary>
public sealed class ModeManager : SingletonMonoDontDestroy<ModeManager>
{
    public TypeMode CurrentModePlay { get; set; }

    /// <summary>What is tried in a <see cref="TypeMode.TryCostumeMode"/>: 0 a costume, 1 a hero.</summary>
    public int ModeId { get; set; }

    /// <summary>Heroes fight heroes, and the player's own need a mark.</summary>
    public bool IsFightingMode { get; set; }
}
