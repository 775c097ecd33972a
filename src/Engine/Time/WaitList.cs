namespace Eightfold.Engine;

/// <summary>
/// Queue of routines that resume at the same point of a frame, in the order in which they were added. The queue runs
/// once per frame or per fixed step.
/// </summary>
internal sealed class WaitList
{
    private readonly List<Routine> _waiting = [];
    private long _turn;

    public void BeginTurn() => _turn++;

    /// <param name="turns">Minimum number of runs to wait for; 0 allows the routine to resume in the current run.</param>
    public void Add(Routine routine, int turns)
    {
        routine.EarliestTurn = _turn + turns;
        _waiting.Add(routine);
    }

    public void Run()
    {
        var kept = 0;
        // The list may grow during the loop.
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
