namespace Eightfold.Engine;

/// <summary>An order that code gives, in each frame until it answers something else than running.</summary>
public sealed class DoTask(Func<BehaviourStatus> order) : BehaviourAction
{
    protected internal override BehaviourStatus OnUpdate() => order();
}
