namespace Eightfold.Engine;

/// <summary>A <see cref="SelectorTask"/> in a new order each time.</summary>
public sealed class RandomSelectorTask() : OrderedComposite(goesOn: BehaviourStatus.Failure, isShuffled: true);
