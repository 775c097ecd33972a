namespace Eightfold;

/// <summary>Increases the damage of the hero's next attack after the effect's duration has passed without interruption.</summary>
public sealed class CharacterEffectIdleBonusDamage() : CharacterEffect(EffectId.IdleBonusDamage)
{
    protected override void OnTimeOver()
    {
        base.OnTimeOver();
        // Only the player's hero on the field gets the bonus.
        if (ManagerModeBase.Instance is { } battle && battle.PlayerTeam.CurrentHero != Unit) return;
        foreach (var addition in EffectData.AdditionEffect)
        {
            var bonus = new EffectData(addition);
            bonus.ReplaceValue(OptParamType.EffectType, (int)EffectId.DamageChanger);
            bonus.ReplaceValue(OptParamType.TriggerStart, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(OptParamType.TriggerEnd, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(OptParamType.AffectType, (int)AffectType.Attack);
            bonus.ReplaceValue(OptParamType.Duration, 0);
            bonus.ReplaceValue(OptParamType.VfxType, EffectData.GetParamValue(OptParamType.VfxType));
            Unit.EffectManager.AddEffect(bonus, EffectData.Guid);
        }
    }
}
