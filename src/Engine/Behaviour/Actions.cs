namespace Eightfold.Engine;

/// <summary>A question that code asks: <c>new AskTask(() => hero.IsNear)</c>.</summary>
public sealed class AskTask(Func<bool> question) : BehaviourCondition
{
    protected internal override BehaviourStatus OnUpdate() => question() ? BehaviourStatus.Success : BehaviourStatus.Failure;
}

/// <summary>Lets game time pass.</summary>
public sealed class WaitTask : BehaviourAction
{
    private double _end;

    public float Seconds { get; set; } = 1;

    protected internal override void OnStart() => _end = World.Time.Now + Seconds - Clock.Tolerance;

    protected internal override BehaviourStatus OnUpdate() => World.Time.Now < _end ? BehaviourStatus.Running : BehaviourStatus.Success;
}
