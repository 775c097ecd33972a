namespace Eightfold;

/// <summary>Strikes and skills of its hero do more to whoever is poisoned: by what he can by nature.</summary>
public sealed class PoisonBane : SceneComponent
{
    protected override void OnFirstFrame()
    {
        var hero = Object.Get<PlayerController>()!;
        if (CharacterSkills.Of(hero.Id)?.CharacterPassive is not { } nature) return;
        var more = nature.GetDataLevel(1).GetStatValue(SkillStatType.FinalValue);
        hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAttackAndSkill, (target, damage) =>
        {
            if (target.OrNull()?.EffectManager.HaveEffect(EffectId.Poison) != true) return;
            (damage!.PhysicalDamage, damage.MagicalDamage, damage.PureDamage) =
                (damage.PhysicalDamage * more, damage.MagicalDamage * more, damage.PureDamage * more);
        });
    }
}
