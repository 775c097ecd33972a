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

    /// <summary>The same; a player of a high level begins anew after the last one.</summary>
    /// <param name="level">On the ladder of adverts.</param>
    public void ClaimAnAd(RewardTrack track, VipConfigData? level)
    {
        ClaimAnAd();
        if (AdCurrent >= track.Steps.Count && AdsViewCycle < level?.BonusMainMenuViewAds) BeginNextCycle();
    }

    public void BeginNextCycle() => (AdCurrent, AdsViewCycle) = (0, AdsViewCycle + 1);
}
