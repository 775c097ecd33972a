using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>
/// Changes the unit's idle animation, skins, glow and stats. The stats come from the skill's effects. The next spawn
/// resets everything.
/// </summary>
public sealed class ChangeForm : AttackAction
{
    /// <summary>Idle animation of the new form. Its suffix also selects the matching variants of all other animations.</summary>
    public string IdleAnimation { get; set; } = "";

    /// <summary>Skins of the new form. If the skill is triggered by several health thresholds, each one adds the next skin.</summary>
    public List<string> Skins { get; } = [];

    public Color? Glow { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        var (animator, skeleton) = (attack.Unit.Animator, attack.Unit.SkeletonAnimation);
        if (IdleAnimation != "") animator.FormSuffix = IdleAnimation[animator.Names.IdleAnim.Length..];
        var skinCount = attack.Unit.OrNull() is EnemyController { CurrentSkill: { HealthThresholds.Count: > 0 } skill } ? skill.PassedThresholdCount
            : Skins.Count;
        if (Skins.Count > 0) skeleton.ApplySkins(CollectionsMarshal.AsSpan(Skins)[..Math.Min(skinCount, Skins.Count)]);
        skeleton.Glow = Glow ?? skeleton.Glow;
        if (attack.Unit.OrNull() is EnemyController enemy && enemy.GetSkillInfo(attack.DamageIndex) is { } info)
            enemy.EffectManager.ApplyToAttacker(null, info.Effects, enemy.UnitGuid);
    }
}
