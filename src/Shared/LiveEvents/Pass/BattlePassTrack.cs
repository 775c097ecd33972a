using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Reward track of a pass, with one reward per level.</summary>
public sealed class BattlePassTrack
{
    private const int Reached = 1, Claimed = 2;

    /// <summary>Highest level that is recorded, above that of any pass. Limits memory use if a level number is invalid.</summary>
    private const int MaxLevels = 1000;

    /// <summary>State by level: 1 is claimable, 2 is claimed. Levels that aren't reached are missing.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RewardStates { get; set; } = [];

    public bool IsRewardClaimed(int level) => RewardStates.GetValueOrDefault(level) == Claimed;

    public void MarkClaimed(int level) => RewardStates[level] = Claimed;

    /// <summary>Marks the levels above the old one as reached, up to and including the new one.</summary>
    public void MarkReached(int oldLevel, int newLevel)
    {
        for (var level = oldLevel + 1; level <= Math.Min(newLevel, MaxLevels); level++) RewardStates.TryAdd(level, Reached);
    }
}
