using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's lifetime statistics.</summary>
[StoredAs("PlayerStatistics")]
public sealed class PlayerStatistics
{
    [JsonProperty("0")]
    public int HighestCombo { get; set; }

    [JsonProperty("1")]
    public int CompletedQuestCount { get; set; }

    /// <summary>Kills by enemy id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    /// <summary>In seconds, up to <see cref="ReceivedTime"/>.</summary>
    [JsonProperty("3")]
    public long TotalTimeOnline { get; set; }

    [JsonProperty("4")]
    public int LoginCount { get; set; }

    [JsonProperty("5")]
    public Dictionary<MoneyType, long> MoneyEarned { get; set; } = [];

    [JsonProperty("6")]
    public Dictionary<MoneyType, long> MoneySpent { get; set; } = [];

    [JsonProperty("7")]
    public int RewardAdsWatched { get; set; }

    [JsonProperty("8")]
    public int PurchaseCount { get; set; }

    /// <summary>Total price of all purchases in the store, in dollars.</summary>
    [JsonProperty("9")]
    public double Revenue { get; set; }

    /// <summary>Time when the client received this record.</summary>
    [JsonIgnore]
    public long ReceivedTime { get; set; }

    /// <summary>Adds a price, which isn't exact as a float, in whole cents.</summary>
    public void AddRevenue(float dollars) => Revenue = Math.Round(Revenue + dollars, 2);

    public void AddMoneyEarned(MoneyType type, long value) => MoneyEarned[type] = MoneyEarned.GetValueOrDefault(type) + value;

    public void AddMoneySpent(MoneyType type, long value) => MoneySpent[type] = MoneySpent.GetValueOrDefault(type) + value;
}
