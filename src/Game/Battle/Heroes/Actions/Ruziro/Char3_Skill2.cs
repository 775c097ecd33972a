namespace Eightfold;

/// <summary>Ruziro's charge. The first one he hits stops it. For who has learned it, pain brings the next one nearer.</summary>
public sealed class Char3_Skill2 : SkillStrikes
{
    private const int PassiveReduceByPain = 6;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Learned(PassiveReduceByPain) is not { } passive) return;
        Hears(CharacterEventType.OnTakeDamageAll, (_, _) =>
        {
            if (!IsReady) Delay(passive.GetStatValue(SkillStatType.Cooldown));
        });
    }
}
