using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Progress in the rewards for watching ads on the home screen. After the last reward, the player can start again with
/// the first one, as often as the VIP level for watching ads allows.
/// </summary>
[StoredAs("PlayerAds")]
public sealed class PlayerAds
{
    /// <summary>Number of rewards claimed since the last start with the first one.</summary>
    [JsonProperty("0")]
    public int ClaimedRewardCount { get; set; }

    /// <summary>Number of times that the player has started again with the first reward today.</summary>
    [JsonProperty("2")]
    public int RestartCount { get; set; }

    public void ClaimReward() => ClaimedRewardCount++;

    /// <summary>
    /// Starts again with the first reward if the last one is claimed and the VIP level for watching ads allows it. Must
    /// be called after any ad, since each can raise that level.
    /// </summary>
    public void RestartIfAllowed(PlayerBasicInfo info, RuleBook rules)
    {
        if (ClaimedRewardCount >= rules.Get(AssetPaths.HomeAdRewards).Steps.Count
            && RestartCount < rules.Get(AssetPaths.VipIaaData).GetLevelConfig(info.VipIaaLevel)?.HubAdRestarts)
            (ClaimedRewardCount, RestartCount) = (0, RestartCount + 1);
    }
}
