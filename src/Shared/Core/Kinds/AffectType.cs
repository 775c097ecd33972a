namespace Eightfold;

/// <summary>What a modifier applies to.</summary>
public enum AffectType
{
    None = -1,

    /// <summary>The unit itself.</summary>
    Player,

    /// <summary>One of its active skills, or all.</summary>
    Skill,
    Attack,
}
