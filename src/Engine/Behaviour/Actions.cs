namespace Eightfold.Engine;

/// <summary>Condition that calls a delegate, such as <c>() => hero.IsNear</c>.</summary>
public sealed class PredicateCondition(Func<bool> predicate) : BehaviourCondition
{
    protected internal override BehaviourStatus OnUpdate() => predicate() ? BehaviourStatus.Success : BehaviourStatus.Failure;
}

/// <summary>Waits for some game time.</summary>
public sealed class WaitTask : BehaviourAction
{
    private double _endTime;

    public float Seconds { get; set; } = 1;

    protected internal override void OnStart() => _endTime = World.Time.Now + Seconds - Clock.WaitTolerance;

    protected internal override BehaviourStatus OnUpdate() => World.Time.Now < _endTime ? BehaviourStatus.Running : BehaviourStatus.Success;
}
