namespace Eightfold;

/// <summary>What a hero shall do beside walking, jumping and striking.</summary>
public enum SkillInput
{
    None = -1,
    Skill1,
    Skill2,
    Skill3,
    Skill4,
    Dash,

    /// <summary>The battle itself brings the other hero in.</summary>
    Switch,
}
