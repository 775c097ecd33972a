namespace Eightfold;

/// <summary>Increases the damage of the next attack if the unit has been idle for the effect's whole duration.</summary>
public sealed class CharacterEffectIdleBonusDamage() : CharacterEffect(EffectId.IdleBonusDamage)
{
    protected override void OnTimeOver()
    {
        base.OnTimeOver();
        // A hero who is switched out isn't idle in this sense.
        if (ManagerModeBase.Instance is { } battle && battle.UserInGame.CurrentController != Unit) return;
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
