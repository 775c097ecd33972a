namespace Eightfold.Engine;

/// <summary>Turns success into failure and failure into success.</summary>
public sealed class InverterTask : DecoratorTask
{
    protected internal override BehaviourStatus OnUpdate() => Task.Run() switch
    {
        BehaviourStatus.Success => BehaviourStatus.Failure,
        BehaviourStatus.Failure => BehaviourStatus.Success,
        var other => other,
    };
}
