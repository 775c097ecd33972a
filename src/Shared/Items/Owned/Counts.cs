namespace Eightfold;

/// <summary>How many of what: a thing that has run out is not in the map.</summary>
public static class Counts
{
    public static int Of(this Dictionary<int, int> counts, int id) => counts.GetValueOrDefault(id);

    public static void Change(this Dictionary<int, int> counts, int id, long change)
    {
        var count = (int)Math.Min(int.MaxValue, counts.GetValueOrDefault(id) + change);
        if (count > 0) counts[id] = count;
        else counts.Remove(id);
    }
}
