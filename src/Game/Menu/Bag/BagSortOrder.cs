namespace Eightfold;

/// <summary>Sort order of the bag.</summary>
public enum BagSortOrder { Best, Weakest, Newest }

public static class BagSortOrderExtensions
{
    /// <summary>Returns the next sort order, for the button that cycles through them.</summary>
    public static BagSortOrder Next(this BagSortOrder order) => order == BagSortOrder.Newest ? BagSortOrder.Best : order + 1;

    /// <summary>Returns the localized name of the sort order, for the sort button.</summary>
    public static string GetName(this BagSortOrder order) => $"order_{order}".ToLowerInvariant().Localize();

    public static IEnumerable<T> Sort<T>(this BagSortOrder order, IEnumerable<T> items) where T : IHasUId => order switch
    {
        BagSortOrder.Best => items.BestFirst(),
        BagSortOrder.Weakest => items.WorstFirst(),
        _ => items.OrderByDescending(item => item.GetUId()),
    };
}
