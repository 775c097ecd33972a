namespace Eightfold.Engine;

/// <summary>A question: it answers success or failure at once and changes nothing.</summary>
public abstract class BehaviourCondition : BehaviourTask
{
    internal sealed override bool IsQuestion => true;
}
