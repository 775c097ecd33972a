namespace Eightfold;

/// <summary>Ruziro's third skill: he leaps up and comes down with the lance. With a learned passive, kills with this skill heal him.</summary>
public sealed class Char3_Skill3 : LeapSkill
{
    private const int HealPassiveId = 9;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        if (GetLearnedPassive(HealPassiveId) is not { } passive) return;
        BattleSignals.EnemyKilledByHit.Listen(this, kill =>
        {
            if (ReferenceEquals(kill.Damage, this))
                Hero.EffectManager.GetOrCreateEffect(EffectId.Healing, Hero.UnitGuid)!.ApplyEffect(Hero, passive.Effects[0]);
        });
    }
}
