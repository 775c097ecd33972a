public static class Garbage
{
    /// <summary>
    /// Returns the number of bytes that an action allocates each time. Takes the minimum of several runs, since growing
    /// lists and JIT compilation only allocate in some of them.
    /// </summary>
    public static long Of(Action work)
    {
        var least = long.MaxValue;
        for (var round = 0; round < 5 && least > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
