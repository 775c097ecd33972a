using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of a boss trial.</summary>
public sealed class BossTrialResultMessage
{
    /// <summary>Value of the second hero's id and power if only one hero fought.</summary>
    public const int NoHero = 999;

    [JsonProperty("0")]
    public int Difficulty { get; set; }

    /// <summary>Duration in seconds.</summary>
    [JsonProperty("1")]
    public long DurationSeconds { get; set; }

    /// <summary>Fraction of the boss's health that was removed, 0 to 1.</summary>
    [JsonProperty("2")]
    public float BossDamageFraction { get; set; }

    /// <summary>Numbers of the completed quests, starting at 1; the fourth is the victory.</summary>
    [JsonProperty("3")]
    public List<int> CompletedQuests { get; set; } = [];

    [JsonProperty("4")]
    public int FirstHeroId { get; set; }

    [JsonProperty("5")]
    public int SecondHeroId { get; set; } = NoHero;

    /// <summary>Combat power of the first hero.</summary>
    [JsonProperty("6")]
    public double FirstHeroPower { get; set; }

    /// <inheritdoc cref="FirstHeroPower"/>
    [JsonProperty("7")]
    public double SecondHeroPower { get; set; } = NoHero;
}
