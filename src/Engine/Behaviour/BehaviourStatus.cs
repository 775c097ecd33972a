namespace Eightfold.Engine;

/// <summary>How a task stands, or how it ended when it ran last.</summary>
public enum BehaviourStatus : byte { Inactive, Failure, Success, Running }
