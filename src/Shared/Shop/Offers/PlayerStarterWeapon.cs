using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of a first weapon; who buys it gets something on seven days.</summary>
[StoredAs("PlayerStarterWeapon")]
public sealed class PlayerStarterWeapon
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>Below 1, it was never offered.</summary>
    [JsonProperty("3")]
    public long TimeStart { get; set; }

    /// <summary>When the days after the purchase began.</summary>
    [JsonProperty("4")]
    public long TimeCheckin { get; set; }

    public void Buy(long now) => (IsBought, TimeCheckin, TotalDayClaimed, LastTimeCheckIn) = (true, now, 0, 0);

    public void ClaimReward(long now) => (TotalDayClaimed, LastTimeCheckIn) = (TotalDayClaimed + 1, now);

    /// <summary>What waits today; null for nothing.</summary>
    public RewardStep? Ready(RuleBook rules) =>
        IsBought && rules.Now < EndOfDays(rules) && rules.Now / TimeHelper.SecondsInDay > LastTimeCheckIn / TimeHelper.SecondsInDay
            ? rules.Get(Loaders.StarterWeaponCheckinData)[TotalDayClaimed + 1] : null;

    /// <summary>Something of what was bought is still to come.</summary>
    public bool IsGiving(RuleBook rules) =>
        IsBought && rules.Now < EndOfDays(rules) && TotalDayClaimed < rules.Get(Loaders.StarterWeaponCheckinData).Steps.Count;

    public long EndOfDays(RuleBook rules) => TimeCheckin + rules.Get(Loaders.StarterWeaponCheckinData).Duration;
}
