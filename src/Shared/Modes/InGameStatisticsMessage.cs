using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How a battle was fought; it goes to the server with the result.</summary>
public sealed class InGameStatisticsMessage
{
    [JsonProperty("0")]
    public List<InGameHeroStatistic> HeroStatistics { get; set; } = [];

    [JsonProperty("1")]
    public int EnemyKillByDashAttack { get; set; }

    [JsonProperty("2")]
    public int EnemyKillBySkill { get; set; }

    /// <summary>In seconds.</summary>
    [JsonProperty("3")]
    public int MatchDuration { get; set; }

    [JsonProperty("4")]
    public int NumberSwitchHero { get; set; }

    /// <summary>The heroes of the other side that fell.</summary>
    [JsonProperty("5")]
    public List<int> HeroesKilled { get; set; } = [];

    /// <summary>What the boss had left; 0 where there was none, or where he fell.</summary>
    [JsonProperty("6")]
    public int BossHealthPercent { get; set; }
}

public sealed class InGameHeroStatistic
{
    [JsonProperty("0")]
    public int HeroID { get; set; }

    /// <summary>What was left at the end.</summary>
    [JsonProperty("1")]
    public int HealthPercent { get; set; }

    [JsonProperty("2")]
    public int SkillCount { get; set; }

    [JsonProperty("3")]
    public int DashAttackCount { get; set; }
}
