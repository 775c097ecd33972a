namespace Eightfold.Engine;

/// <summary>Runs its tasks as long as they return a certain status: a sequence while they succeed, a selector while they fail.</summary>
public abstract class CompositeTask : ParentTask
{
    /// <param name="continueStatus">Status after which the next task runs. It's also the result if all tasks return it.</param>
    private protected CompositeTask(BehaviourStatus continueStatus) => ContinueStatus = continueStatus;

    /// <summary>Which tasks are interrupted when the result of the composite's conditions changes. None by default.</summary>
    public BehaviourAbort AbortScope { get; set; }

    private protected BehaviourStatus ContinueStatus { get; }
}

/// <summary>
/// What the conditions of a composite can interrupt when their result changes. In a sequence or selector, only the
/// conditions before all other tasks count. Parallel tasks support only <see cref="Self"/>.
/// </summary>
[Flags]
public enum BehaviourAbort : byte
{
    None = 0,

    /// <summary>The composite's own tasks: a chase ends when the hero is out of sight.</summary>
    Self = 1,

    /// <summary>The tasks that follow the composite in its parent: a patrol ends when the hero comes into sight.</summary>
    LowerPriority = 2,
    Both = Self | LowerPriority,
}
