/*
 * Evaluates one condition of a bot's decision table against the current state of two heroes.
 * CheckCondition picks the test by kind and reads the live state on each call, so nothing is
 * remembered between calls. The meaning of the parameters depends on the kind: a range, a skill
 * number, a hero id or a threshold. The helpers below supply distance, side, power and skill
 * lookups to several kinds.
 */
namespace Eightfold;

/// <summary>Something that may be true of the hero or of the one whom he fights.</summary>
/// <param name="parameters">As the kind reads them.</param>
public sealed class ConditionAI(ConditionAITypes kind, float[] parameters)
{
    /// <summary>
    /// First parameter as a whole number, for hero ids and skill numbers. The cast cuts off
    /// decimals, and an empty array throws, so only kinds that have a parameter may read it.
    /// </summary>
    private int Number => (int)parameters[0];

    public bool CheckCondition(PlayerController self, PlayerController target)
    {
        var (own, other) = (self.PlayerActionController, target.PlayerActionController);
        // CurrentSelfPercentHealth passes outside a gap: with 0.7 and 0.3, values of 0.8 and 0.2
        // pass, but 0.5 fails. IsNumberAttackKill subtracts the hero's own defence from the
        // target's damage: damage 50, defence 30 and health 100 give a blow of 20 and 5 blows, so
        // parameter 4 passes and 5 doesn't. A blow of 0 or less fails before the division.
        // Unlisted kinds are false.
        return kind switch
        {
            ConditionAITypes.TargetInDistance => IsBetween(self, target),
            ConditionAITypes.TargetOutDistance => !IsBetween(self, target),
            ConditionAITypes.TargetInGround => target.State.IsGrounded,
            ConditionAITypes.TargetInAir => target.State.IsInAir,
            ConditionAITypes.TargetIdle => target.SpineController.IsAnimIdle,
            ConditionAITypes.SelfInGround => self.State.IsGrounded,
            ConditionAITypes.SelfInAir => self.State.IsInAir,
            ConditionAITypes.SelfIdle => self.SpineController.IsAnimIdle,
            ConditionAITypes.NormalAttackHitTarget => own.Attack.IsHitByNormalAttack,
            ConditionAITypes.NormalAttackMissTarget => own.Attack.IsMissByNormalAttack,
            ConditionAITypes.SkillHitTarget => SkillOf(self) is { IsHitBySkill: true },
            ConditionAITypes.SkillMissTarget => SkillOf(self) is { IsMissBySkill: true },
            ConditionAITypes.CurrentSelfPercentHealth => self.Stat.Health.Percent is var health && (health >= parameters[0] || health < parameters[1]),
            ConditionAITypes.TargetHeroID => target.Id == Number,
            ConditionAITypes.TargetUsingNormalAttack => target.State.IsAttack,
            ConditionAITypes.TargetUsingAirAttack => target.State.IsJumpAttack,
            ConditionAITypes.TargetUsingDashAttack => target.State.IsDashAttack,
            ConditionAITypes.TargetUsingDashAirAttack => target.State is { IsInAir: true, IsDashAttack: true },
            ConditionAITypes.TargetUsingSkill => SkillOf(target) is { IsInTimeSkill: true },
            ConditionAITypes.TargetUsingJump => target.PlayerState.Jumped,
            ConditionAITypes.TargetUsingDoubleJump => target.PlayerState.DoubleJumped,
            ConditionAITypes.TargetUsingDash => target.PlayerState.IsDash,
            ConditionAITypes.TargetLookAtSelf => IsRightOf(self, target) != target.State.FlipChar,
            ConditionAITypes.TargetLookReverseSelf => IsRightOf(self, target) == target.State.FlipChar,
            ConditionAITypes.DashAttackHitTarget => own.DashAttack.IsHitByDashAttack,
            ConditionAITypes.DashAttackMissTarget => own.DashAttack.IsMissByDashAttack,
            ConditionAITypes.SelfEndSkill => SkillOf(self) is { IsEndSkill: true },
            ConditionAITypes.SelfEndJump => own.Jump.IsEndJump,
            ConditionAITypes.SelfEndDoubleJump => own.Jump.IsEndDoubleJump,
            ConditionAITypes.SelfEndDash => own.Dash.IsEndDash,
            ConditionAITypes.SelfEndDashAttack => own.DashAttack.IsEndDashAttack,
            ConditionAITypes.IsPowerGreater => PowerOf(self) - PowerOf(target) > parameters[0],
            ConditionAITypes.IsNumberAttackKill => target.Stat.PhysicalDamage.Value - self.Stat.Get(StatType.PhysicalDefense).Value is > 0 and var blow
                && self.Stat.Health.Value / blow > parameters[0],
            _ => false,
        };
    }

    /// <summary>
    /// Weighted sum that IsPowerGreater compares: health 1000, damage 50 and defence 20 give 1000 +
    /// 2000 + 400 = 3400. Against 3100, a threshold of 299 passes and 300 doesn't.
    /// </summary>
    private static float PowerOf(PlayerController hero) =>
        hero.Stat.Health.Value + 40 * hero.Stat.PhysicalDamage.Value + 20 * hero.Stat.Get(StatType.PhysicalDefense).Value;

    /// <summary>
    /// Equal X positions count as right. If the hero stands right of the target, the target looks
    /// at him while FlipChar is false; on the left, while it is true.
    /// </summary>
    private static bool IsRightOf(PlayerController self, PlayerController target) => self.Position2D.X >= target.Position2D.X;

    /// <summary>
    /// Measures the straight distance, height included, and both limits belong to the range. With 2
    /// and 5, a distance of 5 is inside, so TargetOutDistance is false there.
    /// </summary>
    private bool IsBetween(PlayerController self, PlayerController target) =>
        (target.Position2D - self.Position2D).Length() is var distance && distance >= parameters[0] && distance <= parameters[1];

    /// <summary>
    /// Tables count skills from 1, but the lookup gets one less: parameter 1 asks for index 0.
    /// Without a skill the result is null, which makes every skill condition false, the miss and
    /// end conditions too.
    /// </summary>
    [return: AliveOrNull]
    private BaseSkillActive? SkillOf(PlayerController hero) => hero.SkillController.GetSkillActive(Number - 1);
}

/// <summary>The numbers behind are what the tables write after the name, with strokes between.</summary>
public enum ConditionAITypes
{
    /// <summary>
    /// Has no case in CheckCondition, so it is never true.
    /// </summary>
    None,

    /// <summary>From … to.</summary>
    TargetInDistance,
    TargetInGround,
    TargetInAir,
    TargetIdle,
    SelfInGround,
    SelfInAir,
    SelfIdle,
    NormalAttackHitTarget,
    /// <summary>
    /// Reads its own flag and isn't the negation of NormalAttackHitTarget.
    /// </summary>
    NormalAttackMissTarget,

    /// <summary>Which skill.</summary>
    SkillHitTarget,

    /// <inheritdoc cref="SkillHitTarget"/>
    SkillMissTarget,

    /// <summary>At least the first share, or less than the second.</summary>
    CurrentSelfPercentHealth,

    /// <summary>Not from … to.</summary>
    TargetOutDistance,

    /// <summary>Which hero.</summary>
    TargetHeroID,
    TargetUsingNormalAttack,
    TargetUsingAirAttack,
    /// <summary>
    /// Holds on the ground and in the air; TargetUsingDashAirAttack requires the air as well.
    /// </summary>
    TargetUsingDashAttack,
    TargetUsingDashAirAttack,

    /// <inheritdoc cref="SkillHitTarget"/>
    TargetUsingSkill,
    TargetUsingJump,
    TargetUsingDoubleJump,
    TargetUsingDash,
    TargetLookAtSelf,
    /// <summary>
    /// Exact opposite of TargetLookAtSelf, so one of the two is true at any moment.
    /// </summary>
    TargetLookReverseSelf,
    DashAttackHitTarget,
    DashAttackMissTarget,

    /// <inheritdoc cref="SkillHitTarget"/>
    SelfEndSkill,
    SelfEndJump,
    SelfEndDoubleJump,
    SelfEndDash,
    SelfEndDashAttack,

    /// <summary>By more than so much.</summary>
    IsPowerGreater,

    /// <summary>The target's blows hurt, but more than so many are needed to fell him.</summary>
    IsNumberAttackKill,
}
