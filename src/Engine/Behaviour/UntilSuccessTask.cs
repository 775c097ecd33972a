namespace Eightfold.Engine;

/// <summary>Runs its task again, in the next frame, until it succeeds.</summary>
public sealed class UntilSuccessTask : DecoratorTask
{
    internal override bool IsQuestion => false;

    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Success ? BehaviourStatus.Success : BehaviourStatus.Running;
}
