namespace Eightfold;

/// <summary>How an enemy of a wave enters the battle.</summary>
public enum SpawnType
{
    /// <summary>Rises out of a fire, in half a second.</summary>
    Fire,

    /// <summary>Plays the entrance animation of its type.</summary>
    Appear,

    /// <summary>Is visible from the beginning, and wakes up.</summary>
    PrePose,

    /// <summary>Hatches from a cocoon that is visible from the beginning.</summary>
    Cocoon,
}
