namespace Eightfold;

/// <summary>Rewards for collecting stars in each map.</summary>
public sealed class MapStarRewards : SheetAsset<MapStarRewards>
{
    private readonly Dictionary<int, List<StarRewardTier>> _maps = [];

    /// <summary>
    /// Returns a map's rewards in ascending order of stars, which is also the order of the bits that mark them as
    /// claimed. Empty for an unknown map.
    /// </summary>
    public IReadOnlyList<StarRewardTier> GetTiers(int fullMapId) => _maps.GetValueOrDefault(fullMapId, []);

    /// <summary>Whether a reward of the map is ready to be claimed.</summary>
    /// <param name="questMasks">Quest mask by full stage id, with a bit for each star.</param>
    /// <param name="claimedMasks">Bit mask of claimed rewards by map.</param>
    public bool HasUnclaimedReward(int fullMapId, Dictionary<int, int> questMasks, Dictionary<int, int> claimedMasks) => CampaignHelper.HasUnclaimedReward(
        [.. GetTiers(fullMapId).Select(tier => tier.RequiredStars)], CampaignHelper.GetTotalStars(questMasks, fullMapId),
        claimedMasks.GetValueOrDefault(fullMapId));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var map in Sheet.Group(rows, "map_id"))
            _maps[map[0].Int("map_id")] = Sheet.Group(map, "star").ConvertAll(tier =>
                new StarRewardTier(tier[0].Int("star"), [.. tier.SelectMany(row => row.Rewards())]));
    }
}

public sealed record StarRewardTier(int RequiredStars, List<Resource> Rewards);
