namespace Eightfold;

/// <summary>Target of a modifier.</summary>
public enum AffectType
{
    None = -1,

    /// <summary>The unit itself.</summary>
    Player,

    /// <summary>One of the unit's active skills, or all of them.</summary>
    Skill,
    Attack,
}
