namespace Eightfold;

/// <summary>How an enemy of a wave enters the battle.</summary>
public enum SpawnType
{
    /// <summary>The enemy rises out of a fire, in half a second.</summary>
    Fire,

    /// <summary>The enemy plays its entrance animation.</summary>
    Appear,

    /// <summary>The enemy is visible from the beginning, and wakes up.</summary>
    PrePose,

    /// <summary>The enemy hatches from a cocoon that is visible from the beginning.</summary>
    Cocoon,
}
