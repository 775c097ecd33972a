using ConditionSubject = Eightfold.EnemyAICondition.ConditionSubject;
using TargetSelection = Eightfold.EnemyAICondition.TargetSelection;

namespace Eightfold;

/// <summary>
/// Condition of an enemy's behaviour tree. Only enemies with fixed sequences of actions need a tree. An AI table is
/// enough for all others.
/// </summary>
public abstract class EnemyCondition : BehaviourCondition
{
    /// <summary>Unit that the condition refers to.</summary>
    public ConditionSubject Subject { get; set; } = ConditionSubject.Self;

    public TargetSelection TargetSelection { get; set; }

    protected EnemyController Enemy { get; private set; } = null!;

    protected abstract bool IsTrue { get; }

    protected override void OnAwake() => Enemy = Object.Get<EnemyController>()!;

    protected override BehaviourStatus OnUpdate() => IsTrue ? BehaviourStatus.Success : BehaviourStatus.Failure;
}

public sealed class BusyCondition : EnemyCondition
{
    protected override bool IsTrue => Enemy.IsBusy();
}

/// <summary>True if the enemy can use a skill now.</summary>
public sealed class CastSkillCondition : EnemyCondition
{
    public int SkillIndex { get; set; }

    protected override bool IsTrue => Enemy.CanCastSkill(SkillIndex, Subject, TargetSelection);
}

public sealed class GroundedCondition : EnemyCondition
{
    /// <summary>Whether the condition is true on the ground (true) or in the air (false).</summary>
    public bool ExpectsGround { get; set; } = true;

    protected override bool IsTrue => Enemy.IsOnGround(Subject) == ExpectsGround;
}

public sealed class WallContactCondition : EnemyCondition
{
    protected override bool IsTrue => Enemy.IsTouchingWall(Subject);
}

/// <summary>True if the target is within a distance.</summary>
public sealed class DistanceToTargetCondition : EnemyCondition
{
    public float Distance { get; set; }

    protected override bool IsTrue => Enemy.IsTargetWithin(Subject, Distance);
}

/// <summary>True if the enemy doesn't see a target, and hasn't seen one for a while.</summary>
public sealed class NoTargetCondition : EnemyCondition
{
    /// <summary>
    /// If above 0, the condition is false for this many seconds after the target was lost from sight. If 0, it is false
    /// while the target is visible.
    /// </summary>
    public float MemorySeconds { get; set; }

    /// <summary>
    /// Second limit with the same meaning as <see cref="MemorySeconds"/>. The condition is true only if neither limit
    /// makes it false.
    /// </summary>
    public float SecondMemorySeconds { get; set; }

    protected override bool IsTrue => !Enemy.IsTargetInSight(Subject, MemorySeconds) && !Enemy.IsTargetInSight(Subject, SecondMemorySeconds);
}

/// <summary>True if the enemy may approach its target.</summary>
public sealed class ApproachSlotCondition : EnemyCondition
{
    protected override bool IsTrue => Enemy.MayApproach;
}

/// <summary>True if the enemy may start an attack now.</summary>
public sealed class AttackTokenCondition : EnemyCondition
{
    protected override bool IsTrue => Enemy.MayAttack;
}

public sealed class UnitInSightCondition : EnemyCondition
{
    /// <summary>
    /// If above 0, the condition is true for this many seconds after the target was lost from sight. If 0, it is true
    /// while the target is visible.
    /// </summary>
    public float MemorySeconds { get; set; }

    protected override bool IsTrue => Enemy.IsTargetInSight(Subject, MemorySeconds);
}

public sealed class UnitInSkillRangeCondition : EnemyCondition
{
    public int SkillIndex { get; set; }

    protected override bool IsTrue => Enemy.IsTargetInSkillRange(Subject, SkillIndex);
}

/// <summary>Action of an enemy's behaviour tree.</summary>
public abstract class EnemyAction : BehaviourAction
{
    protected EnemyController Enemy { get; private set; } = null!;

    protected override void OnAwake() => Enemy = Object.Get<EnemyController>()!;
}

/// <summary>Uses a skill, and runs until the skill has ended.</summary>
public sealed class CastSkillAction : EnemyAction
{
    public int SkillIndex { get; set; }

    /// <summary>Whether the skill hasn't been started yet.</summary>
    public bool IsPending { get; set; } = true;

    protected override BehaviourStatus OnUpdate()
    {
        if (IsPending)
        {
            (IsPending, Enemy.AIStateName) = (false, "strike");
            Enemy.CastSkill(SkillIndex);
        }
        return Enemy.CurrentSkill is null ? BehaviourStatus.Success : BehaviourStatus.Running;
    }

    protected override void OnEnd() => IsPending = true;
}

/// <summary>Always fails, so that the tree starts again.</summary>
public sealed class FailAction : EnemyAction
{
    protected override BehaviourStatus OnUpdate() => BehaviourStatus.Failure;
}

public sealed class MoveAction : EnemyAction
{
    private string _stateName = "";

    public EnemyAIMove.Style Style { get; set; }

    public float Distance { get; set; }

    public EnemyAIMove.Target Target { get; set; }

    public int SkillIndex { get; set; }

    public EnemyAIMove.Target GetTarget() => Target;

    protected override void OnAwake()
    {
        base.OnAwake();
        _stateName = $"{Style} {Target}";
    }

    protected override BehaviourStatus OnUpdate()
    {
        Enemy.AIStateName = _stateName;
        Enemy.Move(Style, Target, Distance, SkillIndex);
        return BehaviourStatus.Success;
    }
}
