using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>
/// Threads for long-running work, such as rasterising sprites and synthesising sounds. On the runtime's thread pool,
/// such work would delay network messages.
/// </summary>
internal static class Workers
{
    private static readonly BlockingCollection<Action> Queue = [];

    static Workers()
    {
        for (var i = 0; i < Environment.ProcessorCount; i++) new Thread(Work) { IsBackground = true, Name = "worker" }.Start();
    }

    /// <summary>Queues work. It's started in the order of the calls.</summary>
    public static void Enqueue(Action work) => Queue.Add(work);

    private static void Work()
    {
        foreach (var work in Queue.GetConsumingEnumerable()) work();
    }
}
