namespace Eightfold;

/// <summary>Rezidu's volley. What she has learned makes it find weak spots, and go through whom it hits.</summary>
public sealed class Char1_Skill2 : SkillStrikes
{
    private const int PassiveCanPenetrate = 6;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        var isPiercing = player.PlayerHero.GetSkillLevel(PassiveCanPenetrate) > 0;
        foreach (var step in Steps)
            foreach (var shot in step.Cues.OfType<Shot>())
                shot.IsPiercing = isPiercing;
    }
}
