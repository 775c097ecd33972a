using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of weapons; each hero's begins at its own time.</summary>
[StoredAs("PlayerHeroWeaponOffer")]
public sealed class PlayerHeroWeaponOffer
{
    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PacksBought { get; set; } = [];

    /// <summary>By the hero.</summary>
    [JsonProperty("1")]
    public Dictionary<int, long> PacksTimeStart { get; set; } = [];

    /// <summary>The player hasn't seen it yet: the hub opens it by itself.</summary>
    [JsonIgnore]
    public bool ShowPopup { get; set; }

    public void Begin(int heroId, long now) => (PacksTimeStart[heroId], ShowPopup) = (now, true);
}
