namespace Eightfold;

/// <summary>Ruziro's second skill: a charge that stops at the first hit. With a learned passive, taking damage shortens the cooldown.</summary>
public sealed class Char3_Skill2 : SequenceSkill
{
    private const int DamageTakenPassiveId = 6;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (GetLearnedPassive(DamageTakenPassiveId) is not { } passive) return;
        Subscribe(CharacterEventType.OnTakeDamageAll, (_, _) =>
        {
            if (!IsReady) ExtendCooldown(passive.GetStatValue(SkillStatType.Cooldown));
        });
    }
}
