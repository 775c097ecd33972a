using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Battle statistics, sent to the server with the result.</summary>
public sealed class InGameStatisticsMessage
{
    [JsonProperty("0")]
    public List<InGameHeroStatistic> HeroStatistics { get; set; } = [];

    [JsonProperty("1")]
    public int DashAttackKills { get; set; }

    [JsonProperty("2")]
    public int SkillKills { get; set; }

    /// <summary>Duration of the battle in seconds.</summary>
    [JsonProperty("3")]
    public int DurationSeconds { get; set; }

    [JsonProperty("4")]
    public int HeroSwitchCount { get; set; }

    /// <summary>Ids of the opposing heroes that were defeated.</summary>
    [JsonProperty("5")]
    public List<int> DefeatedHeroIds { get; set; } = [];

    /// <summary>Remaining health of the boss in percent; 0 if the boss was defeated or if there was none.</summary>
    [JsonProperty("6")]
    public int BossHealthPercent { get; set; }
}

public sealed class InGameHeroStatistic
{
    [JsonProperty("0")]
    public int HeroId { get; set; }

    /// <summary>Remaining health at the end of the battle, in percent.</summary>
    [JsonProperty("1")]
    public int HealthPercent { get; set; }

    /// <summary>Number of times that the hero used a skill.</summary>
    [JsonProperty("2")]
    public int SkillCount { get; set; }

    [JsonProperty("3")]
    public int DashAttackCount { get; set; }
}
