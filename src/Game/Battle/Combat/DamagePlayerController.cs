namespace Eightfold;

/// <summary>Something of a hero that hurts, and that nobody has told what it does: it asks the hero who fights for that side now.</summary>
public class DamagePlayerController : DamageController
{
    /// <summary>Which of the hero's actions it belongs to.</summary>
    public TypeSkillMastery AttackType { get; set; } = TypeSkillMastery.None;

    /// <summary>The button of the skill that it belongs to, from 0; below that <see cref="DamageController.IndexAttack"/> says so.</summary>
    public int SkillActiveIndex { get; set; } = -1;

    protected override void Init()
    {
        // What has left its hero brings what it was given, or nothing.
        if (IsCameOut || ManagerModeBase.Instance is not { } battle) return;
        var hero = battle.Fighter(isAI: CharacterController.OrNull() is PlayerController { IsHeroAI: true });
        (DamageSource, var source) = hero == null ? default : Find(hero.PlayerActionController);
        if (source is null) DamageSource = DamageSource.None;
        else SetDamage(source);
    }

    private (DamageSource, IDamage?) Find(PlayerActionController actions) => AttackType switch
    {
        TypeSkillMastery.SkillActive =>
            (DamageSource.Skill, actions.GetSkill(SkillActiveSlot.Skill1 + (SkillActiveIndex >= 0 ? SkillActiveIndex : IndexAttack))),
        TypeSkillMastery.Attack => (DamageSource.Attack, actions.Attack),
        TypeSkillMastery.AirAttack => (DamageSource.Attack, actions.AirAttack),
        TypeSkillMastery.DashAttack => (DamageSource.DashAttack, actions.DashAttack),
        _ => default,
    };
}
