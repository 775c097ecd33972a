namespace Eightfold;

/// <summary>
/// Conditions for AI tables, about a hero and the current target. The prefix "Target" applies a condition to the target
/// instead, if that is a hero. The prefix "Self" is optional.
/// </summary>
internal static class HeroQuestions
{
    /// <param name="numbers">Parameters of the condition; 0 for those that aren't given.</param>
    public delegate bool Question(PlayerController hero, BaseCharacterController other, float[] numbers);

    private static readonly Dictionary<string, Question> All = new()
    {
        // Identity and fighting style of the hero.
        ["HeroID"] = static (hero, _, id) => hero.Id == (int)id[0],
        ["IsMeleeAttack"] = static (hero, _, _) => hero.RangeAttack < Afar,

        // Minimum and maximum distance to the target.
        ["TargetInDistance"] = static (hero, other, range) => IsWithin(hero, other, range),
        ["TargetOutDistance"] = static (hero, other, range) => !IsWithin(hero, other, range),
        ["TargetAbove"] = static (hero, other, height) => other.Position2D.Y - hero.Position2D.Y >= height[0],
        ["TargetBelow"] = static (hero, other, depth) => hero.Position2D.Y - other.Position2D.Y >= depth[0],
        ["IsLeftRight Left"] = static (hero, other, _) => hero.Position2D.X < other.Position2D.X,
        ["IsLeftRight Right"] = static (hero, other, _) => hero.Position2D.X > other.Position2D.X,
        ["LookAtSelf"] = static (hero, other, _) => LooksAt(hero, other),
        ["LookReverseSelf"] = static (hero, other, _) => !LooksAt(hero, other),

        // Maximum distance to the edges of the arena. In a corner, the edge is behind the hero.
        ["IsPosition Left"] = static (hero, _, near) => Room(hero, -1) <= near[0],
        ["IsPosition Right"] = static (hero, _, near) => Room(hero, 1) <= near[0],
        ["IsPosition Mid"] = static (hero, _, near) => MathF.Abs(Room(hero, 1) - Room(hero, -1)) / 2 <= near[0],
        ["InCorner"] = static (hero, other, near) => Room(hero, hero.Position2D.X < other.Position2D.X ? -1 : 1) <= near[0],

        ["InGround"] = static (hero, _, _) => hero.State.IsGrounded,
        ["InAir"] = static (hero, _, _) => hero.State.IsInAir,
        ["Idle"] = static (hero, _, _) => hero.SpineController.IsAnimIdle,
        ["CanDash"] = static (hero, _, _) => hero.PlayerActionController.Dash.CanDash && hero.State is { IsAttack: false, IsSkill: false },
        ["CanJump"] = static (hero, _, _) => hero.State is { IsGrounded: true, IsAttack: false } && !hero.PlayerState.Jumped,
        ["CanMove"] = static (hero, _, _) => hero.State is { IsAttack: false, IsSkill: false } && !hero.PlayerState.IsDash,

        ["UsingNormalAttack"] = static (hero, _, _) => hero.State.IsAttack,
        ["UsingAirAttack"] = static (hero, _, _) => hero.State.IsJumpAttack,
        ["UsingDashAttack"] = static (hero, _, _) => hero.State.IsDashAttack,
        ["UsingDashAirAttack"] = static (hero, _, _) => hero.State is { IsInAir: true, IsDashAttack: true },
        ["UsingSkill"] = static (hero, _, skill) => SkillOf(hero, skill) is { IsInTimeSkill: true },
        ["UsingJump"] = static (hero, _, _) => hero.PlayerState.Jumped,
        ["UsingDoubleJump"] = static (hero, _, _) => hero.PlayerState.DoubleJumped,
        ["UsingDash"] = static (hero, _, _) => hero.PlayerState.IsDash,
        ["IsSkill"] = static (hero, _, _) => hero.State.IsSkill,
        ["IsSkillLoop"] = static (hero, _, _) => hero.PlayerState.IsSkillLoop,

        // Results of the hero's last actions.
        ["NormalAttackHitTarget"] = static (hero, _, _) => hero.PlayerActionController.Attack.IsHitByNormalAttack,
        ["NormalAttackMissTarget"] = static (hero, _, _) => hero.PlayerActionController.Attack.IsMissByNormalAttack,
        ["DashAttackHitTarget"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.IsHitByDashAttack,
        ["DashAttackMissTarget"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.IsMissByDashAttack,
        ["SkillHitTarget"] = static (hero, _, skill) => SkillOf(hero, skill) is { IsHitBySkill: true },
        ["SkillMissTarget"] = static (hero, _, skill) => SkillOf(hero, skill) is { IsMissBySkill: true },
        ["EndSkill"] = static (hero, _, skill) => SkillOf(hero, skill) is { IsEndSkill: true },
        ["EndJump"] = static (hero, _, _) => hero.PlayerActionController.Jump.IsEndJump,
        ["EndDoubleJump"] = static (hero, _, _) => hero.PlayerActionController.Jump.IsEndDoubleJump,
        ["EndDash"] = static (hero, _, _) => hero.PlayerActionController.Dash.IsEndDash,
        ["EndDashAttack"] = static (hero, _, _) => hero.PlayerActionController.DashAttack.IsEndDashAttack,

        // Health fraction: at least the first parameter, or less than the second.
        ["CurrentSelfPercentHealth"] = static (hero, _, shares) => hero.Stat.Health.Percent is var health && (health >= shares[0] || health < shares[1]),
        // Minimum difference in combat power.
        ["IsPowerGreater"] = static (hero, other, more) => PowerOf(hero) - PowerOf(other) > more[0],
        // The target's attacks cause damage, but more of them than the parameter says are needed to kill the hero.
        ["IsNumberAttackKill"] = static (hero, other, times) =>
            other.Stat.PhysicalDamage.Value - hero.Stat.Get(StatType.PhysicalDefense).Value is > 0 and var blow
                && hero.Stat.Health.Value / blow > times[0],
    };

    /// <summary>Attack range from which a hero counts as a ranged fighter.</summary>
    private const float Afar = 5;

    public static Question? Find(string name)
    {
        if (All.TryGetValue(name, out var question)) return question;
        const string Self = "Self", Target = "Target";
        if (name.StartsWith(Self)) return All.GetValueOrDefault(name[Self.Length..]);
        if (!name.StartsWith(Target) || !All.TryGetValue(name[Target.Length..], out question)) return null;
        return (hero, other, numbers) => other.OrNull() is PlayerController rival && question(rival, hero, numbers);
    }

    private static bool IsWithin(PlayerController hero, BaseCharacterController other, float[] range) =>
        (other.Position2D - hero.Position2D).Length() is var distance && distance >= range[0] && distance <= range[1];

    private static bool LooksAt(PlayerController hero, BaseCharacterController other) => other.Position2D.X >= hero.Position2D.X != hero.State.FlipChar;

    /// <summary>Returns the distance to the edge of the arena on one side.</summary>
    private static float Room(PlayerController hero, int side) =>
        ManagerModeBase.Instance is { Gates: var gates } ? side < 0 ? hero.Position2D.X - gates.Left : gates.Right - hero.Position2D.X : float.PositiveInfinity;

    private static float PowerOf(BaseCharacterController unit) =>
        unit.Stat.Health.Value + 40 * unit.Stat.PhysicalDamage.Value + 20 * unit.Stat.Get(StatType.PhysicalDefense).Value;

    [return: AliveOrNull]
    private static BaseSkillActive? SkillOf(PlayerController hero, float[] number) => hero.SkillController.GetSkillActive((int)number[0] - 1);
}
