using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>Work that other threads hand to the main thread; it runs at the start of a frame, in the order of posting.</summary>
public sealed class Mailbox
{
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly List<Func<bool>> _sources = [];

    /// <summary>May be called from any thread.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <summary>Asks a source each frame for what arrived there, until it answers false.</summary>
    public void Add(Func<bool> source) => _sources.Add(source);

    internal void Deliver()
    {
        for (var i = _sources.Count - 1; i >= 0; i--)
            if (!Ask(_sources[i]))
                _sources.RemoveAt(i);

        // What is posted by this work waits for the next frame.
        for (var left = _posted.Count; left > 0 && _posted.TryDequeue(out var work); left--)
            Log.Guard(work, "posted work");
    }

    private static bool Ask(Func<bool> source)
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
