namespace Eightfold;

/// <summary>Rezidu's second skill: a volley of shots. A learned passive lets the bullets pierce targets.</summary>
public sealed class Char1_Skill2 : SequenceSkill
{
    private const int PiercingPassiveId = 6;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        var isPiercing = hero.PlayerHero.GetSkillLevel(PiercingPassiveId) > 0;
        foreach (var step in Steps)
            foreach (var shot in step.Actions.OfType<Shot>())
                shot.IsPiercing = isPiercing;
    }
}
