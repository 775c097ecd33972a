using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's scores, talents and purchases in survival.</summary>
[StoredAs("PlayerSurvival")]
public sealed class PlayerSurvival : ExpiringData, ISeasonRecord
{
    [JsonProperty("0")]
    public long CurrentSeason { get; set; }

    [JsonProperty("1")]
    public long AllTimeHighScore { get; set; }

    /// <summary>Last wave of the run with the season's high score.</summary>
    [JsonProperty("2")]
    public int HighScoreWave { get; set; }

    [JsonProperty("3")]
    public long SeasonHighScore { get; set; }

    [JsonProperty("4")]
    public SurvivalRunMessage? UnfinishedRun { get; set; }

    /// <summary>Level by talent id.</summary>
    [JsonProperty("5")]
    public Dictionary<int, int> TalentLevels { get; set; } = [];

    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("8")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Number of tickets received for watching ads today.</summary>
    [JsonProperty("10")]
    public int AdTicketsToday { get; set; }

    /// <summary>Number of tickets bought today.</summary>
    [JsonProperty("11")]
    public int BoughtTicketsToday { get; set; }

    /// <summary>Last wave of the run with the all-time high score; 0 if it is unknown.</summary>
    [JsonProperty("12")]
    public int AllTimeHighScoreWave { get; set; }

    public void BeginSeason(EventRun season) => (SeasonHighScore, HighScoreWave, UnfinishedRun) = (0, 0, null);

    public int GetTalentLevel(int talentId) => TalentLevels.GetValueOrDefault(talentId);

    /// <summary>
    /// Raises a talent by one level, unless it has reached the maximum. A talent that isn't learned yet always gets its
    /// first level, even if the maximum is 0.
    /// </summary>
    public void UpgradeTalent(int talentId, int maxLevel)
    {
        if (GetTalentLevel(talentId) is var level && (level == 0 || level < maxLevel)) TalentLevels[talentId] = level + 1;
    }

    public void CountTicket(bool isForAd)
    {
        if (isForAd) AdTicketsToday++;
        else BoughtTicketsToday++;
    }

    public void UpdateHighScores(int lastScore, int lastWave)
    {
        if (lastScore > SeasonHighScore) (SeasonHighScore, HighScoreWave) = (lastScore, lastWave);
        if (lastScore > AllTimeHighScore) (AllTimeHighScore, AllTimeHighScoreWave) = (lastScore, lastWave);
    }
}
