using System.Collections.Concurrent;

namespace Eightfold.Engine;

/// <summary>Threads for long work, as painting and composing are. On the runtime's own it would keep the network waiting.</summary>
internal static class Workers
{
    private static readonly BlockingCollection<Action> Waiting = [];

    static Workers()
    {
        for (var i = 0; i < Environment.ProcessorCount; i++) new Thread(Work) { IsBackground = true, Name = "worker" }.Start();
    }

    /// <summary>Soon, and after what was asked before.</summary>
    public static void Do(Action work) => Waiting.Add(work);

    private static void Work()
    {
        foreach (var work in Waiting.GetConsumingEnumerable()) work();
    }
}
