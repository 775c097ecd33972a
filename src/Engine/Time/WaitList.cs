namespace Eightfold.Engine;

/// <summary>
/// Routines that wait for one moment of the frame, served in the order of asking. What is asked for in a turn is
/// served in the next one at the earliest.
/// </summary>
internal sealed class WaitList
{
    private readonly List<Routine> _waiting = [];
    private long _turn;

    public void BeginTurn() => _turn++;

    /// <param name="turns">How many turns it waits at least; 0 joins the one that runs.</param>
    public void Add(Routine routine, int turns)
    {
        routine.FirstTurn = _turn + turns;
        _waiting.Add(routine);
    }

    public void Run()
    {
        var kept = 0;
        // The list grows while it runs.
        for (var i = 0; i < _waiting.Count; i++)
        {
            var routine = _waiting[i];
            if (!routine.IsRunning) continue;
            if (routine.FirstTurn <= _turn && routine.IsDue()) routine.Go();
            else _waiting[kept++] = routine;
        }
        _waiting.RemoveRange(kept, _waiting.Count - kept);
    }
}
