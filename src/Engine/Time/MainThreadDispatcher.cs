using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>Dispatcher for the main thread: runs work from other threads at the start of a frame, in the order of posting.</summary>
public sealed class MainThreadDispatcher
{
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly List<Func<bool>> _sources = [];

    /// <summary>May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>Polls a source for messages once per frame, until it returns false.</summary>
    public void PollEveryFrame(Func<bool> source) => _sources.Add(source);

    internal void RunPosted()
    {
        for (var i = _sources.Count - 1; i >= 0; i--)
            if (!TryPoll(_sources[i]))
                _sources.RemoveAt(i);

        // Work that is posted by this work waits for the next frame.
        for (var remaining = _posted.Count; remaining > 0 && _posted.TryDequeue(out var work); remaining--)
            Log.Guard(work, "posted work");
    }

    private static bool TryPoll(Func<bool> source)
    {
        try
        {
            return source();
        }
        catch (Exception error)
        {
            Log.Error($"messages: {error}");
            return true;
        }
    }
}
