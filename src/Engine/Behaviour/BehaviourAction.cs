namespace Eightfold.Engine;

/// <summary>An order, which may take its time.</summary>
public abstract class BehaviourAction : BehaviourTask;
