namespace Eightfold.Engine;

/// <summary>A question that code asks: <c>new Ask(() => hero.IsNear)</c>.</summary>
public sealed class AskTask(Func<bool> question) : BehaviourCondition
{
    protected internal override BehaviourStatus OnUpdate() => question() ? BehaviourStatus.Success : BehaviourStatus.Failure;
}
