using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The rewards of the hub's adverts: so many make a cycle.</summary>
public sealed class PlayerAds
{
    [JsonProperty("0")]
    public int AdCurrent { get; set; }

    [JsonProperty("2")]
    public int AdsViewCycle { get; set; }

    /// <summary>One more waits in this cycle.</summary>
    public bool CanShowFeatures() => AdCurrent < Loaders.HomeAdsData.Get()!.Steps.Count;

    public void ClaimAnAd() => AdCurrent++;

    public void BeginNextCycle() => (AdCurrent, AdsViewCycle) = (0, AdsViewCycle + 1);
}
