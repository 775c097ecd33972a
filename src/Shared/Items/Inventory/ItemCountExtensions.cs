namespace Eightfold;

/// <summary>Extensions for item counts by id. An item whose count drops to 0 is removed from the dictionary.</summary>
public static class ItemCountExtensions
{
    public static void ChangeCount(this Dictionary<int, int> counts, int id, long change)
    {
        var count = (int)Math.Min(int.MaxValue, counts.GetValueOrDefault(id) + change);
        if (count > 0) counts[id] = count;
        else counts.Remove(id);
    }
}
