namespace Eightfold;

/// <summary>Ruziro's charge, which stops at the first hit. With a learned passive, taking damage shortens the cooldown.</summary>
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
