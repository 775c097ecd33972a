using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the shop, counted by pack: <c>shop.BundleDailyBought.Of(pack)</c>.</summary>
[StoredAs("PlayerShop")]
public sealed class PlayerShop
{
    /// <summary>Remaining days, by subscription.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> SubscriptionDurations { get; set; } = [];

    /// <summary>Whether the paid rewards of the growth fund are unlocked.</summary>
    [JsonProperty("1")]
    public bool IsGrowthBought { get; set; }

    /// <summary>Levels of the growth fund whose free reward was claimed.</summary>
    [JsonProperty("2")]
    public List<int> GrowthFreesClaimed { get; set; } = [];

    [JsonProperty("3")]
    public List<int> GrowthPremiumsClaimed { get; set; } = [];

    /// <summary>Claimed milestones of total spending.</summary>
    [JsonProperty("4")]
    public List<int> AccumulationsClaimed { get; set; } = [];

    /// <summary>Time of the next free draw, by chest.</summary>
    [JsonProperty("5")]
    public Dictionary<int, long> NextFreeDrawTimes { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, int> CurrencyDailyBought { get; set; } = [];

    [JsonProperty("8")]
    public Dictionary<int, int> BundleDailyBought { get; set; } = [];

    /// <summary>Total number of purchases by pack, to detect the first one, which has a bonus.</summary>
    [JsonProperty("10")]
    public Dictionary<int, int> TotalCurrencyBought { get; set; } = [];

    /// <summary>Points towards the next reward, by chest.</summary>
    [JsonProperty("11")]
    public Dictionary<int, int> GachaProgress { get; set; } = [];

    [JsonProperty("12")]
    public Dictionary<int, bool> GachaProgressClaimable { get; set; } = [];

    [JsonProperty("13")]
    public Dictionary<int, int> PetGemBoughtDaily { get; set; } = [];

    [JsonProperty("14")]
    public Dictionary<int, int> BoughtHeroCoin { get; set; } = [];

    /// <summary>Heroes on the wish list for weapons.</summary>
    [JsonProperty("15")]
    public List<int> WishListWeaponHeroes { get; set; } = [];

    /// <summary>Number of ads watched today, by chest.</summary>
    [JsonProperty("16")]
    public Dictionary<int, int> AdsWatchedToday { get; set; } = [];

    [JsonProperty("19")]
    public Dictionary<int, int> PetGemBoughtWeekly { get; set; } = [];

    [JsonProperty("21")]
    public Dictionary<int, int> BundleWeeklyBought { get; set; } = [];

    /// <summary>Whether the player gets ad rewards without watching.</summary>
    [JsonProperty("22")]
    public bool IsSkipAds { get; set; }

    [JsonProperty("23")]
    public Dictionary<int, int> SkipTicketBought { get; set; } = [];

    /// <summary>Number of purchases in the store that don't end the offer for the first purchase.</summary>
    [JsonProperty("101")]
    public int UncountedPurchases { get; set; }

    [JsonProperty("100")]
    public PocketMoney PocketMoney { get; set; } = new();

    /// <summary>Adds days. The day of the purchase counts as the first.</summary>
    public void AddSubscriptionDay(int packId, int days) =>
        SubscriptionDurations[packId] = SubscriptionDurations.TryGetValue(packId, out var remaining) ? remaining + days : days - 1;

    /// <param name="accountLevel">The player's current level.</param>
    public bool CanClaimGrowth(RewardStep step, bool isPremium, int accountLevel) =>
        accountLevel >= step.Id && (isPremium ? IsGrowthBought && step.Premium.Count > 0 : step.Rewards.Count > 0)
        && !(isPremium ? GrowthPremiumsClaimed : GrowthFreesClaimed).Contains(step.Id);

    public bool CanClaimAccumulation(RewardStep step, long vipPoints) => vipPoints >= step.Required && !AccumulationsClaimed.Contains(step.Id);

    public void AddGrowthClaim(bool isPremium, int level) => (isPremium ? GrowthPremiumsClaimed : GrowthFreesClaimed).Add(level);

    /// <summary>Counts draws from a golden chest, and marks rewards as claimable.</summary>
    /// <param name="track">Null for a chest without such rewards.</param>
    public void CountDraws(int gachaId, int draws, GachaProgressDetail? track)
    {
        if (track is null) return;
        var previous = GachaProgress.GetCount(gachaId);
        GachaProgress[gachaId] = previous + draws;
        if (track.ReachesMilestone(previous, previous + draws)) GachaProgressClaimable[gachaId] = true;
    }

    /// <summary>Removes the points of completed cycles. The others count towards the next cycle.</summary>
    public void RemoveClaimedPoints(int gachaId, int maxMilestone)
    {
        GachaProgress[gachaId] = GachaProgress.GetCount(gachaId) % maxMilestone;
        GachaProgressClaimable.Remove(gachaId);
    }
}
