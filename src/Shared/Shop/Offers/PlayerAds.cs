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
    public int ClaimedAds { get; set; }

    /// <summary>Number of times that the player has started again with the first reward today.</summary>
    [JsonProperty("2")]
    public int AdsViewCycle { get; set; }

    public void ClaimAnAd() => ClaimedAds++;

    /// <summary>
    /// Starts again with the first reward if the last one is claimed and the VIP level for watching ads allows it. Must
    /// be called after any ad, since each can raise that level.
    /// </summary>
    public void BeginNextCycle(PlayerBasicInfo info, RuleBook rules)
    {
        if (ClaimedAds >= rules.Get(Loaders.HomeAdsData).Steps.Count
            && AdsViewCycle < rules.Get(Loaders.VipIaaData).GetVipConfigData(info.VipIaaLevel)?.HubAdRestarts)
            (ClaimedAds, AdsViewCycle) = (0, AdsViewCycle + 1);
    }
}
