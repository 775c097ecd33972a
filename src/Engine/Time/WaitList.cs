namespace Eightfold.Engine;

/// <summary>
/// Queue of routines that wait for the same moment of the frame, resumed in the order in which they were added. A
/// routine that is added during a turn waits at least for the next one.
/// </summary>
internal sealed class WaitList
{
    private readonly List<Routine> _waiting = [];
    private long _turn;

    public void BeginTurn() => _turn++;

    /// <param name="turns">How many turns it waits at least; 0 joins the one that runs.</param>
    public void Add(Routine routine, int turns)
    {
        routine.EarliestTurn = _turn + turns;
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
            if (routine.EarliestTurn <= _turn && routine.IsDue()) routine.Resume();
            else _waiting[kept++] = routine;
        }
        _waiting.RemoveRange(kept, _waiting.Count - kept);
    }
}
