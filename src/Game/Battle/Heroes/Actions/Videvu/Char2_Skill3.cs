namespace Eightfold;

/// <summary>Videvu's rapid series of slashes. A learned passive replaces it with another one.</summary>
public sealed class Char2_Skill3 : BaseSkillActive
{
    private const int PassiveSkillChanger = 8;

    protected override void Play() => Begin(Steps[Learned(PassiveSkillChanger) is null ? 0 : 1]);
}
