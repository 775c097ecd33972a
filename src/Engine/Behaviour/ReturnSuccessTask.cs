/*
 * Passes Running through so that the task can go on, then answers Success instead.
 */
namespace Eightfold.Engine;

/// <summary>Succeeds whatever its task answers.</summary>
public sealed class ReturnSuccessTask : DecoratorTask
{
    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Running ? BehaviourStatus.Running : BehaviourStatus.Success;
}
