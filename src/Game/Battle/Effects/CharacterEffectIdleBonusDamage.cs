namespace Eightfold;

/// <summary>Who has kept still for its whole duration strikes harder once.</summary>
public sealed class CharacterEffectIdleBonusDamage() : CharacterEffect(EffectId.IdleBonusDamage)
{
    protected override void OnTimeOver()
    {
        base.OnTimeOver();
        // Who waits on the bench is idle by no merit.
        if (ManagerModeBase.Instance is { } battle && battle.UserInGame.CurrentController != Bearer) return;
        foreach (var following in EffectData.AdditionEffect)
        {
            var bonus = new EffectData(following);
            bonus.ReplaceValue(OptParamType.EffectType, (int)EffectId.DamageChanger);
            bonus.ReplaceValue(OptParamType.TriggerStart, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(OptParamType.TriggerEnd, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(OptParamType.AffectType, (int)AffectType.Attack);
            bonus.ReplaceValue(OptParamType.Duration, 0);
            bonus.ReplaceValue(OptParamType.VfxType, EffectData.GetParamValue(OptParamType.VfxType));
            Bearer.EffectManager.AddEffect(bonus, EffectData.Guid);
        }
    }
}
