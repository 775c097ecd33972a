using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A row of rewards, one for each level of a pass.</summary>
public sealed class BattlePassLine
{
    private const int Reached = 1, Claimed = 2;

    /// <summary>No pass has more levels; a wrong number fills no memory.</summary>
    private const int MostLevels = 1000;

    /// <summary>By the level: 1 can be claimed, 2 was claimed. A level that isn't reached is missing.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RewardProgress { get; set; } = [];

    public bool IsRewardClaimed(int level) => RewardProgress.GetValueOrDefault(level) == Claimed;

    public void ClaimNewReward(int level) => RewardProgress[level] = Claimed;

    /// <summary>The levels behind the first one up to the second are reached.</summary>
    public void BuyLevel(int recentLevel, int newLevel)
    {
        for (var level = recentLevel + 1; level <= Math.Min(newLevel, MostLevels); level++) RewardProgress.TryAdd(level, Reached);
    }
}
