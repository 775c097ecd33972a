namespace Eightfold.Engine;

/// <summary>Node of a <see cref="BehaviourTree"/>: a condition, an action, or a combination of others.</summary>
public abstract class BehaviourTask
{
    public BehaviourStatus Status { get; private set; }

    public BehaviourTree Tree { get; private set; } = null!;

    /// <summary>The object that the tree is on.</summary>
    public SceneObject Object => Tree.Object;

    /// <summary>Whether the task is a condition: it finishes immediately, so that it can be checked again while later tasks run.</summary>
    internal virtual bool IsCondition => false;

    /// <summary>Called once, before any task of the tree runs.</summary>
    protected internal virtual void OnAwake() { }

    /// <summary>Called each time the task starts.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>Called in each frame until it returns something other than <see cref="BehaviourStatus.Running"/>.</summary>
    protected internal abstract BehaviourStatus OnUpdate();

    /// <summary>Called each time the task has finished or was interrupted.</summary>
    protected internal virtual void OnEnd() { }

    internal virtual void Awake(BehaviourTree tree)
    {
        Tree = tree;
        OnAwake();
    }

    internal BehaviourStatus Run()
    {
        if (Status != BehaviourStatus.Running)
        {
            Status = BehaviourStatus.Running;
            OnStart();
        }
        Status = OnUpdate();
        if (Status != BehaviourStatus.Running) OnEnd();
        return Status;
    }

    internal void Interrupt()
    {
        if (Status != BehaviourStatus.Running) return;
        Status = BehaviourStatus.Inactive;
        OnEnd();
    }
}

/// <summary>Current state of a task, or the result of its last run.</summary>
public enum BehaviourStatus : byte { Inactive, Failure, Success, Running }

/// <summary>Condition: returns success or failure immediately and changes nothing.</summary>
public abstract class BehaviourCondition : BehaviourTask
{
    internal sealed override bool IsCondition => true;
}

/// <summary>Action, which can take several frames.</summary>
public abstract class BehaviourAction : BehaviourTask;
