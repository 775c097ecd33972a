using R3;

namespace Eightfold.Engine;

/// <summary>Frame provider for observables that tick once per frame or per fixed step. Items registered during a run wait for the next run.</summary>
internal sealed class StreamFrameProvider : FrameProvider
{
    private readonly List<IFrameRunnerWorkItem> _items = [];
    private long _runCount;

    public override long GetFrameCount() => _runCount;

    public override void Register(IFrameRunnerWorkItem item) => _items.Add(item);

    public void Run()
    {
        _runCount++;
        var end = _items.Count;
        var kept = 0;
        for (var i = 0; i < end; i++)
        {
            var item = _items[i];
            if (TryMoveNext(item)) _items[kept++] = item;
        }
        _items.RemoveRange(kept, end - kept);
    }

    private bool TryMoveNext(IFrameRunnerWorkItem item)
    {
        try
        {
            return item.MoveNext(_runCount);
        }
        catch (Exception error)
        {
            Log.Error($"stream: {error}");
            return false;
        }
    }
}
