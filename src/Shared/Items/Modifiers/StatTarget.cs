namespace Eightfold;

/// <summary>Owner of the stat that a damage component is based on.</summary>
public enum StatTarget
{
    None = -1,

    /// <summary>The attacker.</summary>
    Self,

    /// <summary>The defender.</summary>
    Other,
}
