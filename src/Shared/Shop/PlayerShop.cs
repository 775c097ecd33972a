using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought in the shop. Purchases are counted by pack: <c>shop.BundleDailyBought.Of(pack)</c>.</summary>
[StoredAs("PlayerShop")]
public sealed class PlayerShop
{
    /// <summary>Days left, by subscription.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> SubscriptionDurations { get; set; } = [];

    /// <summary>The paid rewards of the growth fund are open.</summary>
    [JsonProperty("1")]
    public bool IsGrowthBought { get; set; }

    /// <summary>Levels of the growth fund whose reward was claimed.</summary>
    [JsonProperty("2")]
    public List<int> GrowthFreesClaimed { get; set; } = [];

    [JsonProperty("3")]
    public List<int> GrowthPremiumsClaimed { get; set; } = [];

    /// <summary>Milestones of spending whose reward was claimed.</summary>
    [JsonProperty("4")]
    public List<int> AccumulationsClaimed { get; set; } = [];

    /// <summary>When a chest can be opened for free again.</summary>
    [JsonProperty("5")]
    public Dictionary<int, long> ActiveFreeTimeGacha { get; set; } = [];

    [JsonProperty("7")]
    public Dictionary<int, int> CurrencyDailyBought { get; set; } = [];

    [JsonProperty("8")]
    public Dictionary<int, int> BundleDailyBought { get; set; } = [];

    /// <summary>Ever: the first time brings more.</summary>
    [JsonProperty("10")]
    public Dictionary<int, int> CountCurrencyBought { get; set; } = [];

    /// <summary>Points toward the next reward of a chest.</summary>
    [JsonProperty("11")]
    public Dictionary<int, int> GachaProgress { get; set; } = [];

    [JsonProperty("12")]
    public Dictionary<int, bool> GachaProgressClaimable { get; set; } = [];

    [JsonProperty("13")]
    public Dictionary<int, int> PetGemBoughtDaily { get; set; } = [];

    [JsonProperty("14")]
    public Dictionary<int, int> BoughtHeroCoin { get; set; } = [];

    /// <summary>The heroes whose weapons the player wishes for.</summary>
    [JsonProperty("15")]
    public List<int> WishListWeaponHeroes { get; set; } = [];

    /// <summary>Adverts watched today for a chest.</summary>
    [JsonProperty("16")]
    public Dictionary<int, int> AdsViewLimit { get; set; } = [];

    [JsonProperty("19")]
    public Dictionary<int, int> PetGemBoughtWeekly { get; set; } = [];

    [JsonProperty("21")]
    public Dictionary<int, int> BundleWeeklyBought { get; set; } = [];

    /// <summary>What an advert pays is given without one.</summary>
    [JsonProperty("22")]
    public bool IsSkipAds { get; set; }

    [JsonProperty("23")]
    public Dictionary<int, int> SkipTicketBought { get; set; } = [];

    /// <summary>How often something was bought that leaves the player a beginner: his offers stay.</summary>
    [JsonProperty("101")]
    public int PurchasesAside { get; set; }

    [JsonProperty("100")]
    public PocketMoney PocketMoney { get; set; } = new();

    /// <summary>The day of the purchase is used up.</summary>
    public void AddSubscriptionDay(int packId, int days) =>
        SubscriptionDurations[packId] = SubscriptionDurations.TryGetValue(packId, out var left) ? left + days : days - 1;

    /// <param name="accountLevel">What the player has reached.</param>
    public bool CanClaimGrowth(RewardStep step, bool isPremium, int accountLevel) =>
        accountLevel >= step.Id && (isPremium ? IsGrowthBought && step.Premium.Count > 0 : step.Rewards.Count > 0)
        && !(isPremium ? GrowthPremiumsClaimed : GrowthFreesClaimed).Contains(step.Id);

    public bool CanClaimAccumulation(RewardStep step, long vipPoints) => vipPoints >= step.Required && !AccumulationsClaimed.Contains(step.Id);

    public void AddGrowthClaim(bool isPremium, int level) => (isPremium ? GrowthPremiumsClaimed : GrowthFreesClaimed).Add(level);

    /// <summary>Notes draws from a golden chest, and whether they have earned something.</summary>
    /// <param name="track">Null for one that counts nothing.</param>
    public void OnOpenPremiumGacha(int gachaId, int draws, GachaProgressDetail? track)
    {
        if (track is null) return;
        var before = GachaProgress.Of(gachaId);
        GachaProgress[gachaId] = before + draws;
        if (track.IsCanClaimReward(before, before + draws)) GachaProgressClaimable[gachaId] = true;
    }

    /// <summary>The end of the track takes its points; what is left counts on the next way.</summary>
    public void OnClaimGachaProgressReward(int gachaId, int maxLandmark)
    {
        GachaProgress[gachaId] = GachaProgress.Of(gachaId) % maxLandmark;
        GachaProgressClaimable.Remove(gachaId);
    }
}
