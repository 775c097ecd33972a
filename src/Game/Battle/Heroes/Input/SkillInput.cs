namespace Eightfold;

/// <summary>Input for a hero's actions besides moving, jumping and attacking.</summary>
public enum SkillInput
{
    None = -1,
    Skill1,
    Skill2,
    Skill3,
    Skill4,
    Dash,

    /// <summary>Switches to the other hero. The battle handles this input.</summary>
    Switch,
}
