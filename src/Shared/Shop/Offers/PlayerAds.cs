using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in the rewards for watching ads on the home screen. The player can go through them several times a day.</summary>
[StoredAs("PlayerAds")]
public sealed class PlayerAds
{
    [JsonProperty("0")]
    public int ClaimedAds { get; set; }

    [JsonProperty("2")]
    public int AdsViewCycle { get; set; }

    public void ClaimAnAd() => ClaimedAds++;

    /// <summary>
    /// Starts the next cycle after the last reward, if the VIP level for watching ads allows one. Must be called after
    /// any ad, since each can raise that level.
    /// </summary>
    public void BeginNextCycle(PlayerBasicInfo info, RuleBook rules)
    {
        if (ClaimedAds >= rules.Get(Loaders.HomeAdsData).Steps.Count
            && AdsViewCycle < rules.Get(Loaders.VipIaaData).GetVipConfigData(info.VipIaaLevel)?.HubAdRestarts)
            (ClaimedAds, AdsViewCycle) = (0, AdsViewCycle + 1);
    }
}
