/*
 * Gathers the InterruptTasks of the whole tree whose name matches when the tree awakes, and ends
 * them with the chosen result in a single update, so the action is never Running.
 */
namespace Eightfold.Engine;

/// <summary>Ends what runs under each <see cref="InterruptTask"/> of a name.</summary>
public sealed class PerformInterruptTask : BehaviourAction
{
    private readonly List<InterruptTask> _found = [];

    public string Name { get; set; } = "";

    /// <summary>What the interrupted ones answer.</summary>
    public bool Succeeds { get; set; }

    protected internal override void OnAwake()
    {
        foreach (var task in Tree.Tasks) Find(task);
        if (_found.Count == 0) Log.Warning($"The behaviour of {Object.Path} has no interrupt \"{Name}\"");
    }

    protected internal override BehaviourStatus OnUpdate()
    {
        foreach (var interrupt in _found) interrupt.End(Succeeds);
        return BehaviourStatus.Success;
    }

    private void Find(BehaviourTask task)
    {
        if (task is InterruptTask interrupt && interrupt.Name == Name) _found.Add(interrupt);
        // The search goes on below a match, so that nested interrupts of the same name are found
        // too.
        if (task is not ParentTask parent) return;
        foreach (var below in parent.Tasks) Find(below);
    }
}
