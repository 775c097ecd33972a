/*
 * Execute starts a routine that applies the change with Add, waits, then undoes it with Remove, so
 * a subclass must make Remove reverse exactly what its Add did.
 */
namespace Eightfold;

/// <summary>Changes the unit that it stands on for a while. Begun again, it starts over.</summary>
public abstract class Buff : SceneComponent
{
    private Routine? _running;

    protected BaseCharacterController Control { get; private set; } = null!;

    public bool IsEffecting { get; private set; }

    /// <param name="time">Seconds.</param>
    public void Execute(float time, float percent = 0, float bonus = 0)
    {
        _running?.Stop();
        // The stopped routine can't reach its own End, so the old change is taken back here before
        // Add runs again.
        if (IsEffecting) End();
        _running = Start(Last(time, percent, bonus));
    }

    protected abstract void Add(float percent, float bonus);

    protected abstract void Remove();

    protected override void OnCreated() => Control = Object.Get<BaseCharacterController>()!;

    protected override void OnDeactivated()
    {
        // Covers deactivation before the time is up; after a normal end the flag is already false.
        if (IsEffecting) End();
    }

    private IEnumerator<Wait> Last(float time, float percent, float bonus)
    {
        IsEffecting = true;
        Add(percent, bonus);
        yield return Wait.Seconds(time);
        End();
    }

    private void End()
    {
        IsEffecting = false;
        Remove();
    }
}
