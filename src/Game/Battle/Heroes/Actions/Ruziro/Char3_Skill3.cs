namespace Eightfold;

/// <summary>Ruziro leaps up and comes down with the lance. With a learned passive, kills heal him.</summary>
public sealed class Char3_Skill3 : SkillLeap
{
    private const int PassiveHeal = 9;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        if (Learned(PassiveHeal) is not { } passive) return;
        var healing = Brought(passive);
        BattleSignals.KillingEnemyBySelf.Listen(this, blow =>
        {
            if (ReferenceEquals(blow.Damage, this))
                Player.EffectManager.GetOrCreateEffect(EffectId.Healing, Player.UnitGuid)!.ApplyEffect(Player, healing);
        });
    }
}
