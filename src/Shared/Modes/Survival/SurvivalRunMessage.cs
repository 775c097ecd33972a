using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Final or intermediate result of a survival run, as sent to the server.</summary>
public sealed class SurvivalRunMessage
{
    [JsonProperty("0")]
    public int CurrentWave { get; set => field = Math.Max(1, value); }

    [JsonProperty("1")]
    public int Score { get; set; }

    /// <summary>Number of killed enemies, by enemy id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> KillsByEnemy { get; set; } = [];

    [JsonProperty("3")]
    public int HighestCombo { get; set; }

    [JsonProperty("4")]
    public long Season { get; set; }

    [JsonProperty("5")]
    public int DataId { get; set; }

    /// <summary>Damage dealt by hero id.</summary>
    [JsonProperty("6")]
    public Dictionary<int, long> DamageByHero { get; set; } = [];

    /// <summary>Duration of the run in seconds.</summary>
    [JsonProperty("7")]
    public int DurationSeconds { get; set; }

    [JsonProperty("8")]
    public InGameStatisticsMessage? Statistics { get; set; }

    public int CountKills() => KillsByEnemy.Values.Sum();
}
