/*
 * Passes Running through so that the task can finish, then answers Failure.
 */
namespace Eightfold.Engine;

/// <summary>Fails whatever its task answers.</summary>
public sealed class ReturnFailureTask : DecoratorTask
{
    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Running ? BehaviourStatus.Running : BehaviourStatus.Failure;
}
