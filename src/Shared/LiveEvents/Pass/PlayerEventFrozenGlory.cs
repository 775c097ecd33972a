using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the pass of the frozen land, and the claimed rewards.</summary>
public sealed class PlayerEventFrozenGlory : IPass
{
    /// <summary>Ids of the purchased packs. Each of them unlocks the premium rewards.</summary>
    [JsonProperty("1")]
    public List<int> BoughtPacks { get; set; } = [];

    [JsonProperty("2")]
    public List<int> ClaimedFreeLevels { get; set; } = [];

    [JsonProperty("3")]
    public List<int> ClaimedPremiumLevels { get; set; } = [];

    [JsonProperty("4")]
    public int Level { get; set; }

    [JsonProperty("5")]
    public int Exp { get; set; }

    [JsonIgnore]
    public bool IsPremium => BoughtPacks.Count > 0;

    public bool IsClaimed(int level, bool isPremium) => ClaimedOf(isPremium).Contains(level);

    public void Claim(int level, bool isPremium) => ClaimedOf(isPremium).Add(level);

    public void UnlockPremium(int packId) => BoughtPacks.Add(packId);

    private List<int> ClaimedOf(bool isPremium) => isPremium ? ClaimedPremiumLevels : ClaimedFreeLevels;
}
