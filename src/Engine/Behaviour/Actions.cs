namespace Eightfold.Engine;

/// <summary>A question that code asks: <c>new Ask(() => hero.IsNear)</c>.</summary>
public sealed class AskTask(Func<bool> question) : BehaviourCondition
{
    protected internal override BehaviourStatus OnUpdate() => question() ? BehaviourStatus.Success : BehaviourStatus.Failure;
}

/// <summary>An order that code gives, in each frame until it answers something else than running.</summary>
public sealed class DoTask(Func<BehaviourStatus> order) : BehaviourAction
{
    protected internal override BehaviourStatus OnUpdate() => order();
}

/// <summary>Lets game time pass.</summary>
public sealed class WaitTask : BehaviourAction
{
    private double _end;

    public float Seconds { get; set; } = 1;

    protected internal override void OnStart() => _end = World.Time.Now + Seconds - Clock.Tolerance;

    protected internal override BehaviourStatus OnUpdate() => World.Time.Now < _end ? BehaviourStatus.Running : BehaviourStatus.Success;
}
