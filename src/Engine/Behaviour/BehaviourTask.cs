namespace Eightfold.Engine;

/// <summary>One thing in a <see cref="BehaviourTree"/>: a question, an order, or a way to combine others.</summary>
public abstract class BehaviourTask
{
    public BehaviourStatus Status { get; private set; }

    public BehaviourTree Tree { get; private set; } = null!;

    /// <summary>The object that the tree is on.</summary>
    public SceneObject Object => Tree.Object;

    /// <summary>Answers at once, so that it can be asked again while later tasks run.</summary>
    internal virtual bool IsQuestion => false;

    /// <summary>Once, before anything in the tree runs.</summary>
    protected internal virtual void OnAwake() { }

    /// <summary>Each time it begins.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>In each frame until it answers something else than <see cref="BehaviourStatus.Running"/>.</summary>
    protected internal abstract BehaviourStatus OnUpdate();

    /// <summary>Each time it is through or was interrupted.</summary>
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

/// <summary>How a task stands, or how it ended when it ran last.</summary>
public enum BehaviourStatus : byte { Inactive, Failure, Success, Running }

/// <summary>A question: it answers success or failure at once and changes nothing.</summary>
public abstract class BehaviourCondition : BehaviourTask
{
    internal sealed override bool IsQuestion => true;
}

/// <summary>An order, which may take its time.</summary>
public abstract class BehaviourAction : BehaviourTask;
