using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What the player has done since the first day.</summary>
[StoredAs("PlayerStatistics")]
public sealed class PlayerStatistics
{
    [JsonProperty("0")]
    public int HighestCombo { get; set; }

    [JsonProperty("1")]
    public int NumberQuestComplete { get; set; }

    /// <summary>By kind of enemy.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> EnemyKilled { get; set; } = [];

    /// <summary>Seconds, up to when this record came.</summary>
    [JsonProperty("3")]
    public long TotalTimeOnline { get; set; }

    [JsonProperty("4")]
    public int NumberLoginTime { get; set; }

    [JsonProperty("5")]
    public Dictionary<MoneyType, long> MoneyEarn { get; set; } = [];

    [JsonProperty("6")]
    public Dictionary<MoneyType, long> MoneySpend { get; set; } = [];

    [JsonProperty("7")]
    public int NumberWatchRewardAds { get; set; }

    [JsonProperty("8")]
    public int NumberPurchase { get; set; }

    [JsonProperty("9")]
    public double Revenue { get; set; }

    [JsonIgnore]
    public long TimeGetStatistic { get; set; }

    public void AddMoneyEarn(MoneyType type, long value) => MoneyEarn[type] = MoneyEarn.GetValueOrDefault(type) + value;

    public void AddMoneySpend(MoneyType type, long value) => MoneySpend[type] = MoneySpend.GetValueOrDefault(type) + value;
}
