namespace Eightfold;

/// <summary>
/// Increases the damage of the hero's attacks and skills to poisoned targets. The sheet of the hero's innate passive
/// skill defines the factor.
/// </summary>
public sealed class PoisonedTargetBonus : SceneComponent
{
    protected override void OnFirstFrame()
    {
        var hero = Object.Get<PlayerController>()!;
        if (CharacterSkills.Of(hero.Id)?.InnatePassive is not { } innateSkill) return;
        var damageFactor = innateSkill.GetLevelData(1).GetStatValue(SkillStatType.FinalValue);
        hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAttackAndSkill, (target, damage) =>
        {
            if (target.OrNull()?.EffectManager.HasEffect(EffectId.Poison) != true) return;
            (damage!.PhysicalDamage, damage.MagicalDamage, damage.PureDamage) =
                (damage.PhysicalDamage * damageFactor, damage.MagicalDamage * damageFactor, damage.PureDamage * damageFactor);
        });
    }
}
