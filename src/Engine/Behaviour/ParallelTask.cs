namespace Eightfold.Engine;

/// <summary>Does its tasks at the same time; fails with the first that fails, succeeds when all have.</summary>
public sealed class ParallelTask() : ParallelComposite(goesOn: BehaviourStatus.Success);
