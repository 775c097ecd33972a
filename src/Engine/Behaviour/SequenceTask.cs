namespace Eightfold.Engine;

/// <summary>Does its tasks in order; fails with the first that fails.</summary>
public sealed class SequenceTask() : OrderedComposite(goesOn: BehaviourStatus.Success);
