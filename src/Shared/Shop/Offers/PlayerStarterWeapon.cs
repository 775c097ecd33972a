using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of a first weapon. Buyers get a reward on each of seven days.</summary>
[StoredAs("PlayerStarterWeapon")]
public sealed class PlayerStarterWeapon
{
    /// <summary>Number of daily rewards that the player has claimed.</summary>
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>Time of the last claim.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>Start time of the offer; below 1 if the weapon was never offered.</summary>
    [JsonProperty("3")]
    public long TimeStart { get; set; }

    /// <summary>Time of the purchase, from which the days with rewards count.</summary>
    [JsonProperty("4")]
    public long TimeCheckin { get; set; }

    public void Buy(long now) => (IsBought, TimeCheckin, TotalDayClaimed, LastTimeCheckIn) = (true, now, 0, 0);

    public void ClaimReward(long now) => (TotalDayClaimed, LastTimeCheckIn) = (TotalDayClaimed + 1, now);

    /// <summary>Returns the reward that can be claimed today; null for none.</summary>
    public RewardStep? ClaimableStep(RuleBook rules) =>
        IsBought && rules.Now < CheckInEndTime(rules) && rules.Now / TimeHelper.SecondsInDay > LastTimeCheckIn / TimeHelper.SecondsInDay
            ? rules.Get(Loaders.StarterWeaponCheckinData)[TotalDayClaimed + 1] : null;

    /// <summary>Whether the player still has daily rewards to claim, today or later.</summary>
    public bool HasRewardsLeft(RuleBook rules) =>
        IsBought && rules.Now < CheckInEndTime(rules) && TotalDayClaimed < rules.Get(Loaders.StarterWeaponCheckinData).Steps.Count;

    public long CheckInEndTime(RuleBook rules) => TimeCheckin + rules.Get(Loaders.StarterWeaponCheckinData).Duration;
}
