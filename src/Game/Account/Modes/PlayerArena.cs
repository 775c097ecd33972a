using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's standing in the arena.</summary>
[StoredAs("PlayerArena")]
public sealed class PlayerArena : BaseDataScheduler
{
    /// <summary>The pack of the arena's shop that is paid by watching an advert.</summary>
    public const int PackAds = 3601;

    [JsonProperty("1")]
    public int Elo { get; set; }

    [JsonProperty("2")]
    public int NumberTicketBuy { get; set; }

    [JsonProperty("3")]
    public long TimeRegenTicket { get; set; }

    [JsonProperty("4")]
    public int Battle { get; set; }

    /// <summary>Purchases by pack.</summary>
    [JsonProperty("5")]
    public Dictionary<int, int> ShopHistory { get; set; } = [];

    /// <summary>Tickets that an advert gave today.</summary>
    [JsonProperty("6")]
    public int AdsDaily { get; set; }

    [JsonProperty("7")]
    public int NumberChangeOpponent { get; set; }

    [JsonProperty("8")]
    public int LoseStreak { get; set; }

    [JsonProperty("9")]
    public int AdsShopDaily { get; set; }

    public int GetBuyHistory(int packId) => packId == PackAds ? AdsShopDaily : ShopHistory.Of(packId);

    public void AddBuyHistory(int packId)
    {
        ShopHistory.Change(packId, 1);
        if (packId == PackAds) AdsShopDaily++;
    }

    public bool ClaimAdsReward() => !ShopHistory.ContainsKey(PackAds);
}
