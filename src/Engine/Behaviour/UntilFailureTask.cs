namespace Eightfold.Engine;

/// <summary>Runs its task again, in the next frame, until it fails; then it fails too.</summary>
public sealed class UntilFailureTask : DecoratorTask
{
    internal override bool IsQuestion => false;

    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Failure ? BehaviourStatus.Failure : BehaviourStatus.Running;
}
