namespace Eightfold.Engine;

/// <summary>Runs its task again and again, once a frame at most.</summary>
public sealed class RepeaterTask : DecoratorTask
{
    private int _done;

    /// <summary>0 for no end.</summary>
    public int Count { get; set; }

    public bool EndsOnFailure { get; set; }

    internal override bool IsQuestion => false;

    protected internal override void OnStart() => _done = 0;

    protected internal override BehaviourStatus OnUpdate()
    {
        var status = Task.Run();
        if (status == BehaviourStatus.Running) return status;
        return ++_done == Count || (EndsOnFailure && status == BehaviourStatus.Failure) ? status : BehaviourStatus.Running;
    }
}
