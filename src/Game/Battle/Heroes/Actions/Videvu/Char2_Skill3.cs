namespace Eightfold;

/// <summary>Videvu's flurry. Who has learned more of it has another one.</summary>
public sealed class Char2_Skill3 : BaseSkillActive
{
    private const int PassiveSkillChanger = 8;

    protected override void Play() => Begin(Steps[Learned(PassiveSkillChanger) is null ? 0 : 1]);
}
