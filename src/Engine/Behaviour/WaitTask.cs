/*
 * Fixes the end time when the task starts, less Clock.Tolerance, and keeps running while game time
 * is before it.
 */
namespace Eightfold.Engine;

/// <summary>Lets game time pass.</summary>
public sealed class WaitTask : BehaviourAction
{
    private double _end;

    public float Seconds { get; set; } = 1;

    protected internal override void OnStart() => _end = World.Time.Now + Seconds - Clock.Tolerance;

    protected internal override BehaviourStatus OnUpdate() => World.Time.Now < _end ? BehaviourStatus.Running : BehaviourStatus.Success;
}
