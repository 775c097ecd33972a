namespace Eightfold;

/// <summary>
/// Conditions for AI tables, about a hero and the current target. With the prefix "Target", a condition checks the
/// target instead; it is false if the target isn't a hero. The prefix "Self" has no effect.
/// </summary>
internal static class HeroConditions
{
    /// <param name="parameters">Numbers from the table's cell; 0 for those that the cell doesn't give.</param>
    public delegate bool Condition(PlayerController hero, BaseCharacterController target, float[] parameters);

    private static readonly Dictionary<string, Condition> Conditions = new()
    {
        // Hero's id and attack range.
        ["HeroID"] = static (hero, _, id) => hero.Id == (int)id[0],
        ["IsMeleeAttack"] = static (hero, _, _) => hero.MaxAttackRange < MinRangedAttackRange,

        // The parameters are the minimum and the maximum distance to the target.
        ["TargetInDistance"] = static (hero, target, range) => IsWithin(hero, target, range),
        ["TargetOutDistance"] = static (hero, target, range) => !IsWithin(hero, target, range),
        ["TargetAbove"] = static (hero, target, height) => target.Position2D.Y - hero.Position2D.Y >= height[0],
        ["TargetBelow"] = static (hero, target, depth) => hero.Position2D.Y - target.Position2D.Y >= depth[0],
        ["IsLeftRight Left"] = static (hero, target, _) => hero.Position2D.X < target.Position2D.X,
        ["IsLeftRight Right"] = static (hero, target, _) => hero.Position2D.X > target.Position2D.X,
        ["LookAtSelf"] = static (hero, target, _) => IsFacing(hero, target),
        ["LookReverseSelf"] = static (hero, target, _) => !IsFacing(hero, target),

        // Position in the arena, with the maximum distance to its edge or middle as the parameter. "InCorner" checks
        // the edge that is behind a hero who faces the target.
        ["IsPosition Left"] = static (hero, _, maxDistance) => GetDistanceToEdge(hero, -1) <= maxDistance[0],
        ["IsPosition Right"] = static (hero, _, maxDistance) => GetDistanceToEdge(hero, 1) <= maxDistance[0],
        ["IsPosition Mid"] = static (hero, _, maxDistance) => MathF.Abs(GetDistanceToEdge(hero, 1) - GetDistanceToEdge(hero, -1)) / 2 <= maxDistance[0],
        ["InCorner"] = static (hero, target, maxDistance) => GetDistanceToEdge(hero, hero.Position2D.X < target.Position2D.X ? -1 : 1) <= maxDistance[0],

        ["InGround"] = static (hero, _, _) => hero.State.IsGrounded,
        ["OnPlatform"] = static (hero, _, _) => hero.State.IsGrounded && hero.Movement.IsOnPlatform,
        ["InAir"] = static (hero, _, _) => hero.State.IsInAir,
        ["Idle"] = static (hero, _, _) => hero.Animator.IsIdlePlaying,
        ["CanDash"] = static (hero, _, _) => hero.PlayerActionController.Dash.CanDash,
        ["CanJump"] = static (hero, _, _) => hero.State is { IsGrounded: true, IsAttacking: false } && !hero.PlayerState.HasJumped,
        ["CanMove"] = static (hero, _, _) => hero.State is { IsAttacking: false, IsUsingSkill: false } && !hero.PlayerState.IsDashing,

        ["UsingNormalAttack"] = static (hero, _, _) => hero.State.IsAttacking,
        ["UsingAirAttack"] = static (hero, _, _) => hero.State.IsAirAttacking,
        ["UsingDashAttack"] = static (hero, _, _) => hero.State.IsDashAttacking,
        ["UsingDashAirAttack"] = static (hero, _, _) => hero.State is { IsInAir: true, IsDashAttacking: true },
        ["UsingSkill"] = static (hero, _, skill) => GetSkill(hero, skill) is { IsInProgress: true },
        ["UsingJump"] = static (hero, _, _) => hero.PlayerState.HasJumped,
        ["UsingDoubleJump"] = static (hero, _, _) => hero.PlayerState.HasDoubleJumped,
        ["UsingDash"] = static (hero, _, _) => hero.PlayerState.IsDashing,
        ["IsSkill"] = static (hero, _, _) => hero.State.IsUsingSkill,
        ["IsSkillLoop"] = static (hero, _, _) => hero.PlayerState.IsLoopingSkill,

        // Results of the hero's last actions.
        ["NormalAttackHitTarget"] = static (hero, _, _) => hero.PlayerActionController.Attack.HasHit,
        ["NormalAttackMissTarget"] = static (hero, _, _) => hero.PlayerActionController.Attack.WasUsedWithoutHit,
        ["DashAttackHitTarget"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.HasHit,
        ["DashAttackMissTarget"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.WasUsedWithoutHit,
        ["SkillHitTarget"] = static (hero, _, skill) => GetSkill(hero, skill) is { HasHit: true },
        ["SkillMissTarget"] = static (hero, _, skill) => GetSkill(hero, skill) is { WasUsedWithoutHit: true },
        ["EndSkill"] = static (hero, _, skill) => GetSkill(hero, skill) is { HasEnded: true },
        ["EndJump"] = static (hero, _, _) => hero.PlayerActionController.Jump.HasLandedAfterJump,
        ["EndDoubleJump"] = static (hero, _, _) => hero.PlayerActionController.Jump.HasLandedAfterDoubleJump,
        ["EndDash"] = static (hero, _, _) => hero.PlayerActionController.Dash.HasEnded,
        ["EndDashAttack"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.HasEnded,

        // True if the hero's health, as a fraction of the maximum, is at least the first parameter or below the second one.
        ["CurrentSelfPercentHealth"] = static (hero, _, limits) => hero.Stats.Health.Fraction is var health && (health >= limits[0] || health < limits[1]),
        // True if the hero's combat power exceeds the target's by more than the parameter.
        ["IsPowerGreater"] = static (hero, target, minDifference) => GetCombatPower(hero) - GetCombatPower(target) > minDifference[0],
        // True if killing the hero takes more of the target's attacks than the parameter. False if these attacks cause no damage.
        ["IsNumberAttackKill"] = static (hero, target, minAttacks) =>
            target.Stats.PhysicalDamage.Value - hero.Stats.Get(StatType.PhysicalDefense).Value is > 0 and var damage
                && hero.Stats.Health.Value / damage > minAttacks[0],
    };

    /// <summary>Minimum attack range of a ranged fighter.</summary>
    private const float MinRangedAttackRange = 5;

    public static Condition? Find(string name)
    {
        if (Conditions.TryGetValue(name, out var condition)) return condition;
        const string Self = "Self", Target = "Target";
        if (name.StartsWith(Self)) return Conditions.GetValueOrDefault(name[Self.Length..]);
        if (!name.StartsWith(Target) || !Conditions.TryGetValue(name[Target.Length..], out condition)) return null;
        return (hero, target, parameters) => target.OrNull() is PlayerController targetHero && condition(targetHero, hero, parameters);
    }

    private static bool IsWithin(PlayerController hero, BaseCharacterController target, float[] range) =>
        (target.Position2D - hero.Position2D).Length() is var distance && distance >= range[0] && distance <= range[1];

    private static bool IsFacing(PlayerController hero, BaseCharacterController target) => target.Position2D.X >= hero.Position2D.X != hero.State.IsFacingLeft;

    /// <summary>Returns the distance to the edge of the arena on one side.</summary>
    private static float GetDistanceToEdge(PlayerController hero, int side) =>
        ManagerModeBase.Instance is { FightBounds: var bounds } ? side < 0 ? hero.Position2D.X - bounds.Left : bounds.Right - hero.Position2D.X
            : float.PositiveInfinity;

    private static float GetCombatPower(BaseCharacterController unit) =>
        unit.Stats.Health.Value + 40 * unit.Stats.PhysicalDamage.Value + 20 * unit.Stats.Get(StatType.PhysicalDefense).Value;

    [return: AliveOrNull]
    private static ActiveSkill? GetSkill(PlayerController hero, float[] number) => hero.SkillController.GetSkill((int)number[0] - 1);
}
