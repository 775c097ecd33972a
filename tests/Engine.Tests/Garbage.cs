public static class Garbage
{
    /// <summary>
    /// Returns the number of bytes that an action allocates each time. Takes the minimum of several runs, since growing
    /// lists and JIT compilation only allocate in some of them.
    /// </summary>
    public static long Measure(Action action)
    {
        var minimum = long.MaxValue;
        for (var run = 0; run < 5 && minimum > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            minimum = Math.Min(minimum, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return minimum;
    }
}
