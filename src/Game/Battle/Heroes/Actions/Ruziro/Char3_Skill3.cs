namespace Eightfold;

/// <summary>Ruziro's third skill: he leaps up and comes down with the lance. With a learned passive, kills with this skill heal him.</summary>
public sealed class Char3_Skill3 : LeapSkill
{
    private const int HealPassiveId = 9;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (GetLearnedPassive(HealPassiveId) is not { } passive) return;
        var healing = CreateAppliedEffect(passive);
        BattleSignals.KillingEnemyBySelf.Listen(this, blow =>
        {
            if (ReferenceEquals(blow.Damage, this))
                Player.EffectManager.GetOrCreateEffect(EffectId.Healing, Player.UnitGuid)!.ApplyEffect(Player, healing);
        });
    }
}
