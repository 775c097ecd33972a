namespace Eightfold.Engine;

/// <summary>Changes how one task runs or what it answers.</summary>
public abstract class DecoratorTask : ParentTask
{
    protected BehaviourTask Task => Tasks[0];

    internal override void Awake(BehaviourTree tree)
    {
        if (Tasks.Count != 1) throw new InvalidOperationException($"{GetType().Name} of {tree.Object.Path} needs one task and has {Tasks.Count}");
        base.Awake(tree);
    }
}
