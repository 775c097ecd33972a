namespace Eightfold.Engine;

/// <summary>A <see cref="SequenceTask"/> in a new order each time.</summary>
public sealed class RandomSequenceTask() : OrderedComposite(goesOn: BehaviourStatus.Success, isShuffled: true);
