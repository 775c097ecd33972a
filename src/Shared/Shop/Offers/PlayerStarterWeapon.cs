using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Offer of a first weapon. Buyers get a reward on each of seven days.</summary>
[StoredAs("PlayerStarterWeapon")]
public sealed class PlayerStarterWeapon
{
    /// <summary>Number of daily rewards that the player has claimed.</summary>
    [JsonProperty("0")]
    public int ClaimedDayCount { get; set; }

    /// <summary>Time of the last claim.</summary>
    [JsonProperty("1")]
    public long LastClaimTime { get; set; }

    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>Start time of the offer; below 1 if the weapon was never offered.</summary>
    [JsonProperty("3")]
    public long OfferStartTime { get; set; }

    /// <summary>Time of the purchase, from which the days with rewards count.</summary>
    [JsonProperty("4")]
    public long PurchaseTime { get; set; }

    public void Buy(long now) => (IsBought, PurchaseTime, ClaimedDayCount, LastClaimTime) = (true, now, 0, 0);

    public void ClaimReward(long now) => (ClaimedDayCount, LastClaimTime) = (ClaimedDayCount + 1, now);

    /// <summary>Returns the reward that can be claimed today; null for none.</summary>
    public RewardStep? ClaimableStep(RuleBook rules) =>
        IsBought && rules.Now < RewardsEndTime(rules) && rules.Now / TimeHelper.SecondsInDay > LastClaimTime / TimeHelper.SecondsInDay
            ? rules.Get(AssetPaths.StarterWeaponCheckinData)[ClaimedDayCount + 1] : null;

    /// <summary>Whether the player still has daily rewards to claim, today or later.</summary>
    public bool HasRewardsLeft(RuleBook rules) =>
        IsBought && rules.Now < RewardsEndTime(rules) && ClaimedDayCount < rules.Get(AssetPaths.StarterWeaponCheckinData).Steps.Count;

    public long RewardsEndTime(RuleBook rules) => PurchaseTime + rules.Get(AssetPaths.StarterWeaponCheckinData).ClaimPeriodSeconds;
}
