public static class Garbage
{
    /// <summary>
    /// Bytes that steady work leaves behind each time. A list that reaches its size or code that is compiled anew
    /// shows in one round only, garbage in all of them.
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
