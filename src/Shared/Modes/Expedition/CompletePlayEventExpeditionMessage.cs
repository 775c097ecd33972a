/*
 * Carries the outcome of an expedition as JSON whose keys are the numbers in the attributes, so a
 * property can be renamed freely, but changing its number breaks the exchange.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How an expedition ended.</summary>
public sealed class CompletePlayEventExpeditionMessage
{
    [JsonProperty("0")]
    public int ItemMapUid { get; set; }

    [JsonProperty("1")]
    public int Rarity { get; set; }

    /// <summary>
    /// Starts empty, so JSON without this key leaves an empty list.
    /// </summary>
    [JsonProperty("2")]
    public List<int> ListHero { get; set; } = [];

    /// <summary>By kind.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> EnemyKilled { get; set; } = [];

    /// <summary>The best of all his battles.</summary>
    [JsonProperty("4")]
    public int HighestCombo { get; set; }

    [JsonProperty("5")]
    public InGameStatisticsMessage InGameStatisticsMessage { get; set; } = new();
}
