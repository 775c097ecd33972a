namespace Eightfold;

/// <summary>Whom a modifier is for.</summary>
public enum AffectType
{
    None = -1,

    /// <summary>The unit itself.</summary>
    Player,

    /// <summary>One of its active skills, or all.</summary>
    Skill,
    Attack,
}
