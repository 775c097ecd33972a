namespace Eightfold;

/// <summary>Videvu's third skill: a rapid series of slashes. A learned passive replaces it with another series.</summary>
public sealed class Char2_Skill3 : ActiveSkill
{
    private const int ReplacementPassiveId = 8;

    protected override void Play() => PlayStep(Steps[GetLearnedPassive(ReplacementPassiveId) is null ? 0 : 1]);
}
