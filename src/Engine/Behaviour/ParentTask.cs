namespace Eightfold.Engine;

/// <summary>A task that runs others.</summary>
public abstract class ParentTask : BehaviourTask
{
    [TakesChildren] public List<BehaviourTask> Tasks { get; } = [];

    /// <summary>A task that only contains conditions is a condition itself.</summary>
    internal override bool IsCondition => Tasks.Count > 0 && Tasks.TrueForAll(static task => task.IsCondition);

    protected internal override void OnEnd()
    {
        foreach (var task in Tasks) task.Interrupt();
    }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        foreach (var task in Tasks) task.Awake(tree);
    }
}

/// <summary>Changes how a single task runs, or its result.</summary>
public abstract class DecoratorTask : ParentTask
{
    protected BehaviourTask Task => Tasks[0];

    internal override void Awake(BehaviourTree tree)
    {
        if (Tasks.Count != 1) throw new InvalidOperationException($"{GetType().Name} of {tree.Object.Path} needs one task and has {Tasks.Count}");
        base.Awake(tree);
    }
}
