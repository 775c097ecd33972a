namespace Eightfold.Engine;

/// <summary>Runs its tasks until one answers otherwise than is needed to go on.</summary>
public abstract class CompositeTask : ParentTask
{
    /// <param name="goesOn">The answer after which the next task has its turn; it is the whole one's answer if all give it.</param>
    private protected CompositeTask(BehaviourStatus goesOn) => GoesOn = goesOn;

    /// <summary>When its questions are asked again while later tasks run.</summary>
    public BehaviourAbort Aborts { get; set; }

    private protected BehaviourStatus GoesOn { get; }
}

/// <summary>
/// What a composite's questions may interrupt when their answers change. They are those of its tasks that only ask
/// and come before all others.
/// </summary>
[Flags]
public enum BehaviourAbort : byte
{
    None = 0,

    /// <summary>Its own tasks: a chase ends when the hero is out of sight.</summary>
    Self = 1,

    /// <summary>What its parent runs after it: a patrol ends when the hero comes into sight.</summary>
    LowerPriority = 2,
    Both = Self | LowerPriority,
}
