using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>
/// Threads for long work, such as rasterising sprites and synthesising sounds. On the runtime's thread pool, it would
/// delay the network.
/// </summary>
internal static class Workers
{
    private static readonly BlockingCollection<Action> Queue = [];

    static Workers()
    {
        for (var i = 0; i < Environment.ProcessorCount; i++) new Thread(Work) { IsBackground = true, Name = "worker" }.Start();
    }

    /// <summary>Queues work. It's done in the order of the calls.</summary>
    public static void Enqueue(Action work) => Queue.Add(work);

    private static void Work()
    {
        foreach (var work in Queue.GetConsumingEnumerable()) work();
    }
}
