namespace Eightfold;

/// <summary>Button that an active skill is assigned to.</summary>
public enum SkillSlot
{
    None,
    Skill1,
    Skill2,
    Skill3,
    Skill4,
}
