namespace Eightfold;

/// <summary>What the player can pay for a draw from a chest with.</summary>
public static class GachaHelper
{
    public static bool CanGacha(bool isSingle, ShopGachaPack pack) => pack.GetCost(isSingle).Any(ResourcesUtil.Instance.IsEnough);

    /// <summary>The first price that he has enough for; without any, the last one is shown.</summary>
    public static Money GetMoneyCurrent(bool isSingle, ShopGachaPack pack)
    {
        var costs = pack.GetCost(isSingle);
        return costs.Append(costs[^1]).First(cost => cost == costs[^1] || ResourcesUtil.Instance.IsEnough(cost));
    }
}
