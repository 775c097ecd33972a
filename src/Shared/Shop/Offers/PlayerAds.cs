using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The rewards of the hub's adverts: so many make a cycle.</summary>
[StoredAs("PlayerAds")]
public sealed class PlayerAds
{
    [JsonProperty("0")]
    public int AdCurrent { get; set; }

    [JsonProperty("2")]
    public int AdsViewCycle { get; set; }

    public void ClaimAnAd() => AdCurrent++;

    /// <summary>A player of a high level begins anew after the last one, also when he has climbed there only with it, or by other videos since.</summary>
    public void GoOn(PlayerBasicInfo info, RuleBook rules)
    {
        if (AdCurrent >= rules.Get(Loaders.HomeAdsData).Steps.Count
            && AdsViewCycle < rules.Get(Loaders.VipIaaData).GetVipConfigData(info.VipIaaLevel)?.BonusMainMenuViewAds)
            (AdCurrent, AdsViewCycle) = (0, AdsViewCycle + 1);
    }
}
