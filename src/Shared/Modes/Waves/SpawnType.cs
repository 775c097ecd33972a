namespace Eightfold;

/// <summary>How somebody of a wave comes.</summary>
public enum SpawnType
{
    /// <summary>Out of a fire, in half a second.</summary>
    Fire,

    /// <summary>As its kind makes its entrance.</summary>
    Appear,

    /// <summary>It has stood there from the beginning, and wakes.</summary>
    PrePose,

    /// <summary>Out of a cocoon that has hung there from the beginning.</summary>
    Cocoon,
}
