namespace Eightfold.Engine;

/// <summary>
/// Queue of routines that resume at the same point of a frame, in the order in which they were added. The queue runs
/// once per frame or per fixed step.
/// </summary>
internal sealed class WaitList
{
    private readonly List<Routine> _waiting = [];
    private long _runNumber;

    public void BeginRun() => _runNumber++;

    /// <param name="runs">Minimum number of runs to wait for; 0 allows the routine to resume in the current run.</param>
    public void Add(Routine routine, int runs)
    {
        routine.EarliestRun = _runNumber + runs;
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
            if (routine.EarliestRun <= _runNumber && routine.IsDue()) routine.Resume();
            else _waiting[kept++] = routine;
        }
        _waiting.RemoveRange(kept, _waiting.Count - kept);
    }
}
