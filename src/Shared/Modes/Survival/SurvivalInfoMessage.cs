/*
 * Carries a survival run's outcome as JSON under number keys, so properties can be renamed freely
 * but changing a key breaks reading of existing data.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How a run of survival ended.</summary>
public sealed class SurvivalInfoMessage
{
    /// <summary>
    /// Assigning 0 or less stores 1, but the value stays 0 until something is assigned.
    /// </summary>
    [JsonProperty("0")]
    public int CurrentWave { get; set => field = Math.Max(1, value); }

    [JsonProperty("1")]
    public int CurrentPoint { get; set; }

    /// <summary>By kind of enemy.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> EnemyKilled { get; set; } = [];

    [JsonProperty("3")]
    public int HighestCombo { get; set; }

    [JsonProperty("4")]
    public long Season { get; set; }

    [JsonProperty("5")]
    public int DataId { get; set; }

    /// <summary>By hero.</summary>
    [JsonProperty("6")]
    public Dictionary<int, long> HeroesDamage { get; set; } = [];

    /// <summary>Seconds.</summary>
    [JsonProperty("7")]
    public int TotalTimePlay { get; set; }

    [JsonProperty("8")]
    public InGameStatisticsMessage? InGameStatisticsMessage { get; set; }

    /// <summary>
    /// Counts of 4 and 2 give 6, no entries give 0, and a sum beyond int throws OverflowException.
    /// </summary>
    public int GetTotalEnemyKilled() => EnemyKilled.Values.Sum();
}
