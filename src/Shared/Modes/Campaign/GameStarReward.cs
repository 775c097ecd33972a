namespace Eightfold;

/// <summary>What the stars of a map earn.</summary>
public sealed class GameStarReward : SheetAsset<GameStarReward>
{
    private readonly Dictionary<int, List<ItemMapStarReward>> _maps = [];

    /// <summary>In the order of the bits that tell which are claimed; nothing for a map that isn't there.</summary>
    public IReadOnlyList<ItemMapStarReward> GetMapStarReward(int fullMapId) => _maps.GetValueOrDefault(fullMapId, []);

    /// <summary>Whether the stars of a map have earned something that waits there.</summary>
    /// <param name="stages">The stars of each stage.</param>
    /// <param name="claimed">By map.</param>
    public bool IsWaiting(int fullMapId, Dictionary<int, int> stages, Dictionary<int, int> claimed) => CampaignHelper.IsHaveUnClaimReward(
        [.. GetMapStarReward(fullMapId).Select(tier => tier.StarRequired)], CampaignHelper.GetTotalStar(stages, fullMapId),
        claimed.GetValueOrDefault(fullMapId));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var map in Sheet.Group(rows, "map_id"))
            _maps[map[0].Int("map_id")] = Sheet.Group(map, "star").ConvertAll(tier =>
                new ItemMapStarReward(tier[0].Int("star"), [.. tier.SelectMany(row => row.Rewards())]));
    }
}

public sealed record ItemMapStarReward(int StarRequired, List<Resource> RewardList);
