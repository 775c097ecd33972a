using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of weapons. It starts individually for each hero.</summary>
[StoredAs("PlayerHeroWeaponOffer")]
public sealed class PlayerHeroWeaponOffer
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Start time by hero.</summary>
    [JsonProperty("1")]
    public Dictionary<int, long> StartTimes { get; set; } = [];

    /// <summary>Whether the home screen still has to open the offer by itself.</summary>
    [JsonIgnore]
    public bool IsPopupPending { get; set; }

    public void Begin(int heroId, long now) => (StartTimes[heroId], IsPopupPending) = (now, true);
}
