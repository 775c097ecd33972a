using Type = Eightfold.EnemyAICondition.Type;
using TypeCondition = Eightfold.EnemyAICondition.TypeCondition;

namespace Eightfold;

/// <summary>
/// A question of a behaviour tree to the enemy that carries it. Who does one thing after another has a tree; for all
/// others the table of a mind is enough.
/// </summary>
public abstract class BaseConditionalBehaviorTree : BehaviourCondition
{
    /// <summary>Whom it is about.</summary>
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
    /// <summary>False asks whether it is in the air.</summary>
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

/// <summary>It sees nobody, and hasn't for a while.</summary>
public sealed class PatronCondition : BaseConditionalBehaviorTree
{
    public float TimeOut { get; set; }

    public float TimeOutInstinct { get; set; }

    protected override bool IsTrue => !Enemy.IsUnitInSight(ApplyFor, TimeOut) && !Enemy.IsUnitInSight(ApplyFor, TimeOutInstinct);
}

/// <summary>The others leave it room to come close.</summary>
public sealed class RoomCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.HasRoom;
}

/// <summary>It may strike now.</summary>
public sealed class TurnCondition : BaseConditionalBehaviorTree
{
    protected override bool IsTrue => Enemy.HasTurn;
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

/// <summary>An order of a behaviour tree to the enemy that carries it.</summary>
public abstract class BaseActionBehaviorTree : BehaviourAction
{
    protected EnemyController Enemy { get; private set; } = null!;

    protected override void OnAwake() => Enemy = Object.Get<EnemyController>()!;
}

/// <summary>Begins a skill, and is through when that is.</summary>
public sealed class CastSkillAction : BaseActionBehaviorTree
{
    public int SkillIndex { get; set; }

    /// <summary>Still to be begun.</summary>
    public bool IsActiveSkill { get; set; } = true;

    protected override BehaviourStatus OnUpdate()
    {
        if (IsActiveSkill)
        {
            (IsActiveSkill, Enemy.Thought) = (false, "strike");
            Enemy.CastSkill(SkillIndex);
        }
        return Enemy.Skill is null ? BehaviourStatus.Success : BehaviourStatus.Running;
    }

    protected override void OnEnd() => IsActiveSkill = true;
}

/// <summary>Always fails, so that what stands before it is done again.</summary>
public sealed class EndAction : BaseActionBehaviorTree
{
    protected override BehaviourStatus OnUpdate() => BehaviourStatus.Failure;
}

public sealed class MoveAction : BaseActionBehaviorTree
{
    private string _thought = "";

    public EnemyAIMove.Style Style { get; set; }

    public float Distance { get; set; }

    public EnemyAIMove.Target Target { get; set; }

    public int SkillIndex { get; set; }

    public EnemyAIMove.Target GetTarget() => Target;

    protected override void OnAwake()
    {
        base.OnAwake();
        _thought = $"{Style} {Target}";
    }

    protected override BehaviourStatus OnUpdate()
    {
        Enemy.Thought = _thought;
        Enemy.Move(Style, Target, Distance, SkillIndex);
        return BehaviourStatus.Success;
    }
}
