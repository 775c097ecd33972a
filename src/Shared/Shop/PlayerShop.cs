using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's purchases, subscriptions and claimed rewards in the shop. Purchases are counted by pack id.</summary>
[StoredAs("PlayerShop")]
public sealed class PlayerShop
{
    /// <summary>Remaining days by subscription pack, without today.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> RemainingSubscriptionDays { get; set; } = [];

    /// <summary>Whether the paid rewards of the growth fund are unlocked.</summary>
    [JsonProperty("1")]
    public bool IsGrowthFundBought { get; set; }

    /// <summary>Levels of the growth fund whose free reward was claimed.</summary>
    [JsonProperty("2")]
    public List<int> ClaimedFreeGrowthLevels { get; set; } = [];

    /// <summary>Levels of the growth fund whose paid reward was claimed.</summary>
    [JsonProperty("3")]
    public List<int> ClaimedPremiumGrowthLevels { get; set; } = [];

    /// <summary>Ids of the claimed rewards for VIP points.</summary>
    [JsonProperty("4")]
    public List<int> ClaimedVipPointRewards { get; set; } = [];

    /// <summary>Time of the next free draw, by chest.</summary>
    [JsonProperty("5")]
    public Dictionary<int, long> NextFreeDrawTimes { get; set; } = [];

    /// <summary>Number of purchases today, by currency pack or skip ticket pack.</summary>
    [JsonProperty("7")]
    public Dictionary<int, int> CurrencyPackPurchasesToday { get; set; } = [];

    /// <summary>Number of purchases today, by bundle.</summary>
    [JsonProperty("8")]
    public Dictionary<int, int> BundlePurchasesToday { get; set; } = [];

    /// <summary>Total number of purchases by currency pack. The first purchase of a pack has a bonus.</summary>
    [JsonProperty("10")]
    public Dictionary<int, int> TotalCurrencyPackPurchases { get; set; } = [];

    /// <summary>Points by chest: one for each draw. They unlock rewards, see <see cref="ChestDrawRewards"/>.</summary>
    [JsonProperty("11")]
    public Dictionary<int, int> DrawPoints { get; set; } = [];

    /// <summary>Chests with claimable rewards for the number of draws. Only the keys matter.</summary>
    [JsonProperty("12")]
    public Dictionary<int, bool> ChestsWithClaimableRewards { get; set; } = [];

    /// <summary>Number of purchases today, by pack of the pet shop.</summary>
    [JsonProperty("13")]
    public Dictionary<int, int> PetPackPurchasesToday { get; set; } = [];

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("14")]
    public Dictionary<int, int> HeroCoinPackPurchases { get; set; } = [];

    /// <summary>Heroes on the wish list for weapons.</summary>
    [JsonProperty("15")]
    public List<int> WishListHeroes { get; set; } = [];

    /// <summary>Number of ads watched today, by chest.</summary>
    [JsonProperty("16")]
    public Dictionary<int, int> ChestAdsWatchedToday { get; set; } = [];

    /// <summary>Number of purchases this week, by pack of the pet shop.</summary>
    [JsonProperty("19")]
    public Dictionary<int, int> PetPackPurchasesThisWeek { get; set; } = [];

    /// <summary>Number of purchases this week, by weekly bundle.</summary>
    [JsonProperty("21")]
    public Dictionary<int, int> WeeklyBundlePurchases { get; set; } = [];

    /// <summary>Whether a subscription lets the player get ad rewards without watching ads.</summary>
    [JsonProperty("22")]
    public bool SkipsAds { get; set; }

    /// <summary>Total number of purchases by skip ticket pack. The first purchase of a pack has a bonus.</summary>
    [JsonProperty("23")]
    public Dictionary<int, int> TotalSkipTicketPackPurchases { get; set; } = [];

    /// <summary>
    /// Number of purchases in the store that leave the first-purchase offer open, such as costumes and pets. Any other
    /// purchase ends the offer.
    /// </summary>
    [JsonProperty("101")]
    public int PurchasesIgnoredByFirstOffer { get; set; }

    [JsonProperty("100")]
    public PocketMoney PocketMoney { get; set; } = new();

    /// <summary>Adds days to a subscription. The day of the purchase counts as the first day.</summary>
    public void AddSubscriptionDays(int packId, int days) =>
        RemainingSubscriptionDays[packId] = RemainingSubscriptionDays.TryGetValue(packId, out var remaining) ? remaining + days : days - 1;

    /// <param name="accountLevel">The player's current level.</param>
    public bool CanClaimGrowthReward(RewardStep step, bool isPremium, int accountLevel) =>
        accountLevel >= step.Id && (isPremium ? IsGrowthFundBought && step.PremiumRewards.Count > 0 : step.Rewards.Count > 0)
        && !(isPremium ? ClaimedPremiumGrowthLevels : ClaimedFreeGrowthLevels).Contains(step.Id);

    public bool CanClaimVipPointReward(RewardStep step, long vipPoints) => vipPoints >= step.RequiredAmount && !ClaimedVipPointRewards.Contains(step.Id);

    public void MarkGrowthRewardClaimed(bool isPremium, int level) => (isPremium ? ClaimedPremiumGrowthLevels : ClaimedFreeGrowthLevels).Add(level);

    /// <summary>Adds a point for each draw from a chest, and marks its rewards as claimable when a milestone is reached.</summary>
    /// <param name="track">Rewards for the number of draws; null for a chest without them.</param>
    public void AddDraws(int chestId, int draws, DrawRewardTrack? track)
    {
        if (track is null) return;
        var previous = DrawPoints.GetValueOrDefault(chestId);
        DrawPoints[chestId] = previous + draws;
        if (track.ReachesMilestone(previous, previous + draws)) ChestsWithClaimableRewards[chestId] = true;
    }

    /// <summary>
    /// Marks the rewards for draws from a chest as claimed. Points beyond the last milestone are kept and count towards
    /// the first one again.
    /// </summary>
    public void MarkDrawRewardsClaimed(int chestId, int maxMilestone)
    {
        DrawPoints[chestId] = DrawPoints.GetValueOrDefault(chestId) % maxMilestone;
        ChestsWithClaimableRewards.Remove(chestId);
    }
}
