namespace Eightfold;

/// <summary>
/// Damage component for heroes. If no damage has been set, it uses that of an attack or skill of the hero who currently
/// fights for its side.
/// </summary>
public class HeroDamageController : DamageController
{
    /// <summary>The hero's action that defines the damage.</summary>
    public SkillKind HeroAction { get; set; } = SkillKind.None;

    /// <summary>Index of the skill slot. Below 0, <see cref="DamageController.DamageIndex"/> is the index.</summary>
    public int SkillSlotIndex { get; set; } = -1;

    protected override void UseFallbackDamage()
    {
        // An independent object only deals damage that was set explicitly.
        if (IsIndependent || ManagerModeBase.Instance is not { } battle) return;
        var hero = battle.GetHeroOnField(isOpponent: Owner.OrNull() is PlayerController { IsBot: true });
        (DamageSource, var source) = hero == null ? default : FindActionDamage(hero.PlayerActionController);
        if (source is null) DamageSource = DamageSource.None;
        else SetDamage(source);
    }

    private (DamageSource, IDamageProvider?) FindActionDamage(PlayerActionController actions) => HeroAction switch
    {
        SkillKind.SkillActive =>
            (DamageSource.Skill, actions.GetSkill(SkillSlot.Skill1 + (SkillSlotIndex >= 0 ? SkillSlotIndex : DamageIndex))),
        SkillKind.Attack => (DamageSource.Attack, actions.Attack),
        SkillKind.AirAttack => (DamageSource.Attack, actions.AirAttack),
        SkillKind.DashAttack => (DamageSource.DashAttack, actions.DashAttack),
        _ => default,
    };
}
