using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How a boss trial ended.</summary>
public sealed class CompleteTrialBoss
{
    /// <summary>In place of a second hero.</summary>
    public const int Nobody = 999;

    [JsonProperty("0")]
    public int Difficult { get; set; }

    /// <summary>Seconds.</summary>
    [JsonProperty("1")]
    public long BattleTime { get; set; }

    /// <summary>How much of the boss is gone: 1 is all.</summary>
    [JsonProperty("2")]
    public float CompletePercent { get; set; }

    /// <summary>The tasks that were met, from 1 on; the fourth is the victory.</summary>
    [JsonProperty("3")]
    public List<int> StarComplete { get; set; } = [];

    [JsonProperty("4")]
    public int FirstHeroId { get; set; }

    [JsonProperty("5")]
    public int SecondHeroId { get; set; } = Nobody;

    /// <summary>Combat power.</summary>
    [JsonProperty("6")]
    public double PowerHero1 { get; set; }

    /// <inheritdoc cref="PowerHero1"/>
    [JsonProperty("7")]
    public double PowerHero2 { get; set; } = Nobody;
}
