namespace Eightfold;

/// <summary>Increases the damage of the hero's next attack once the effect has lasted for its whole duration.</summary>
public sealed class CharacterEffectIdleBonusDamage() : CharacterEffect(EffectId.IdleBonusDamage)
{
    protected override void OnTimeOver()
    {
        base.OnTimeOver();
        // Only the player's hero on the field gets the bonus.
        if (ManagerModeBase.Instance is { } battle && battle.PlayerTeam.CurrentHero != Unit) return;
        foreach (var addition in EffectData.AttachedEffects)
        {
            var bonus = new EffectData(addition);
            bonus.ReplaceValue(ModifierParam.EffectType, (int)EffectId.DamageChanger);
            bonus.ReplaceValue(ModifierParam.TriggerStart, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(ModifierParam.TriggerEnd, (int)CharacterEventType.OnEndAttack);
            bonus.ReplaceValue(ModifierParam.AffectType, (int)AffectType.Attack);
            bonus.ReplaceValue(ModifierParam.Duration, 0);
            bonus.ReplaceValue(ModifierParam.VfxType, EffectData.GetParamValue(ModifierParam.VfxType));
            Unit.EffectManager.AddEffect(bonus, EffectData.Guid);
        }
    }
}
