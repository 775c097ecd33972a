using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>Work that other threads hand to the main thread; it runs at the start of a frame, in the order of posting.</summary>
public sealed class Mailbox
{
    private readonly ConcurrentQueue<Action> _posted = new();

    /// <summary>May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    internal void Deliver()
    {
        // What is posted by this work waits for the next frame.
        for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var work); left--)
            Log.Guard(work, "posted work");
    }
}
