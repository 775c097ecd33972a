using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A row of rewards, one for each level of a pass.</summary>
public sealed class BattlePassLine
{
    /// <summary>By the level: 1 can be claimed, 2 was claimed. A level that isn't reached is missing.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RewardProgress { get; set; } = [];
}
