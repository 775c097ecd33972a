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

    /// <summary>Somebody has attacked since the battles were last looked at.</summary>
    [JsonIgnore]
    public bool IsAttacked { get; set; }

    /// <summary>A fight that this player began is over.</summary>
    /// <param name="eloChange">Never negative.</param>
    public void Settle(bool isWin, int eloChange) =>
        (Elo, Battle, LoseStreak) = (Elo + (isWin ? eloChange : -eloChange), Battle + 1, isWin ? 0 : LoseStreak + 1);

    /// <summary>The free pack is there again tomorrow, the others with the next season.</summary>
    public void BeginDay()
    {
        (NumberTicketBuy, AdsDaily, AdsShopDaily, NumberChangeOpponent) = (0, 0, 0, 0);
        ShopHistory.Remove(PackAds);
    }
}
