namespace Eightfold;

/// <summary>Where an active skill sits among the buttons.</summary>
public enum SkillActiveSlot
{
    None,
    Skill1,
    Skill2,
    Skill3,
    Skill4,
}
