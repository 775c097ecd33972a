using Type = Eightfold.EnemyAICondition.Type;
using TypeCondition = Eightfold.EnemyAICondition.TypeCondition;

namespace Eightfold;

/// <summary>
/// Condition of an enemy's behaviour tree. Only enemies with fixed sequences of actions need a tree. An AI table is
/// enough for all others.
/// </summary>
public abstract class BaseConditionalBehaviorTree : BehaviourCondition
{
    /// <summary>Unit that the condition refers to.</summary>
    public Type ApplyFor { get; set; } = Type.Self;

    public TypeCondition TargetCondition { get; set; }

    protected EnemyController Enemy { get; private set; } = null!;

    protected abstract bool IsTrue { get; }

    protected override void OnAwake() => Enemy = Object.Get<EnemyController>()!;

    protected override BehaviourStatus OnUpdate() => IsTrue ? BehaviourStatus.Success : BehaviourStatus.Failure;
}

public sealed class AnyBlockingActionCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.IsDoingAnyBlockingAction();
}

public sealed class CastSkillCondition : BaseConditionalBehaviorTree
{
    public int SkillIndex { get; set; }

    protected override bool IsTrue => Enemy.CanCastSkill(SkillIndex, ApplyFor, TargetCondition);
}

public sealed class ColliderGroundCondition : BaseConditionalBehaviorTree
{
    /// <summary>Whether the condition is true on the ground (true) or in the air (false).</summary>
    public bool IsColliderGround { get; set; } = true;

    protected override bool IsTrue => Enemy.IsGround(ApplyFor) == IsColliderGround;
}

public sealed class ColliderWallCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.IsColliderWall(ApplyFor);
}

public sealed class DistanceToTargetCondition : BaseConditionalBehaviorTree
{
    public float Distance { get; set; }

    protected override bool IsTrue => Enemy.IsDistanceToTarget(ApplyFor, Distance);
}

/// <summary>True if the enemy doesn't see a target, and hasn't seen one for a while.</summary>
public sealed class PatronCondition : BaseConditionalBehaviorTree
{
    /// <summary>Seconds for which the condition stays false after the target was lost from sight.</summary>
    public float TimeOut { get; set; }

    /// <summary>Second time limit in seconds. With 0, the condition is false while the target is visible.</summary>
    public float TimeOutInstinct { get; set; }

    protected override bool IsTrue => !Enemy.IsUnitInSight(ApplyFor, TimeOut) && !Enemy.IsUnitInSight(ApplyFor, TimeOutInstinct);
}

/// <summary>True if the enemy may approach its target.</summary>
public sealed class ApproachSlotCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.MayApproach;
}

/// <summary>True if the enemy may start an attack now.</summary>
public sealed class AttackTokenCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.MayAttack;
}

public sealed class UnitInSightCondition : BaseConditionalBehaviorTree
{
    public float TimeOut { get; set; }

    protected override bool IsTrue => Enemy.IsUnitInSight(ApplyFor, TimeOut);
}

public sealed class UnitInSkillRangeCondition : BaseConditionalBehaviorTree
{
    public int SkillIndex { get; set; }

    protected override bool IsTrue => Enemy.IsUnitInSkillRange(ApplyFor, SkillIndex);
}

/// <summary>Action of an enemy's behaviour tree.</summary>
public abstract class BaseActionBehaviorTree : BehaviourAction
{
    protected EnemyController Enemy { get; private set; } = null!;

    protected override void OnAwake() => Enemy = Object.Get<EnemyController>()!;
}

/// <summary>Uses a skill, and runs until the skill has ended.</summary>
public sealed class CastSkillAction : BaseActionBehaviorTree
{
    public int SkillIndex { get; set; }

    /// <summary>Whether the skill hasn't been started yet.</summary>
    public bool IsActiveSkill { get; set; } = true;

    protected override BehaviourStatus OnUpdate()
    {
        if (IsActiveSkill)
        {
            (IsActiveSkill, Enemy.AIStateName) = (false, "strike");
            Enemy.CastSkill(SkillIndex);
        }
        return Enemy.CurrentSkill is null ? BehaviourStatus.Success : BehaviourStatus.Running;
    }

    protected override void OnEnd() => IsActiveSkill = true;
}

/// <summary>Always fails, so that the tree starts again.</summary>
public sealed class EndAction : BaseActionBehaviorTree
{
    protected override BehaviourStatus OnUpdate() => BehaviourStatus.Failure;
}

public sealed class MoveAction : BaseActionBehaviorTree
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
