namespace Eightfold;

/// <summary>Sort order of the bag.</summary>
public enum BagOrder { Best, Weakest, Newest }

public static class BagOrders
{
    /// <summary>Next sort order, for the button that cycles through them.</summary>
    public static BagOrder Next(this BagOrder order) => order == BagOrder.Newest ? BagOrder.Best : order + 1;

    /// <summary>Localized label of the sort button.</summary>
    public static string GetName(this BagOrder order) => $"order_{order}".ToLowerInvariant().Localize();

    public static IEnumerable<T> Sort<T>(this BagOrder order, IEnumerable<T> things) where T : IHasUId => order switch
    {
        BagOrder.Best => things.BestFirst(),
        BagOrder.Weakest => things.WeakestFirst(),
        _ => things.OrderByDescending(thing => thing.GetUId()),
    };
}
