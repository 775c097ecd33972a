namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>What is sold in the lands of the heroes, always.</summary>
    internal static IEnumerable<PurchaseFamily> LandPacks => Land.OfHeroes.Select(land => land.Packs!);
}
