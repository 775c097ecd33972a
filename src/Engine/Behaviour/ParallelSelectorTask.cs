namespace Eightfold.Engine;

/// <summary>Does its tasks at the same time; succeeds with the first that succeeds, fails when all have.</summary>
public sealed class ParallelSelectorTask() : ParallelComposite(goesOn: BehaviourStatus.Failure);
