namespace Eightfold.Engine;

/// <summary>Tries its tasks in order until one succeeds.</summary>
public sealed class SelectorTask() : OrderedComposite(goesOn: BehaviourStatus.Failure);
