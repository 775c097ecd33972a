using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's scores, talents and purchases in survival.</summary>
[StoredAs("PlayerSurvival")]
public sealed class PlayerSurvival : ExpiringData, ISeasonRecord
{
    [JsonProperty("0")]
    public long CurrentSeason { get; set; }

    [JsonProperty("1")]
    public long HighestScoreLifeTime { get; set; }

    /// <summary>Last wave of the best run in the season.</summary>
    [JsonProperty("2")]
    public int HighestWave { get; set; }

    [JsonProperty("3")]
    public long HighestScoreInSeason { get; set; }

    [JsonProperty("4")]
    public SurvivalInfoMessage? UnfinishedRun { get; set; }

    /// <summary>Level by talent id.</summary>
    [JsonProperty("5")]
    public Dictionary<int, int> Talent { get; set; } = [];

    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("8")]
    public Dictionary<int, int> ShopHistory { get; set; } = [];

    /// <summary>Number of tickets received for watching ads today.</summary>
    [JsonProperty("10")]
    public int AdsTicketClaimed { get; set; }

    /// <summary>Number of tickets bought today.</summary>
    [JsonProperty("11")]
    public int BoughtTicket { get; set; }

    public void BeginSeason(EventTime season) => (HighestScoreInSeason, HighestWave, UnfinishedRun) = (0, 0, null);

    public int GetTalentLevel(int talentId) => Talent.GetCount(talentId);

    /// <summary>Raises a talent by one level, up to the maximum. The first level is always allowed.</summary>
    public void UpgradeTalentSkill(int talentId, int levelMax)
    {
        if (GetTalentLevel(talentId) is var level && (level == 0 || level < levelMax)) Talent[talentId] = level + 1;
    }

    public void CountTicket(bool isAdsTicket)
    {
        if (isAdsTicket) AdsTicketClaimed++;
        else BoughtTicket++;
    }

    public void SetHighest(int lastScore, int lastWave)
    {
        if (lastScore > HighestScoreInSeason) (HighestScoreInSeason, HighestWave) = (lastScore, lastWave);
        HighestScoreLifeTime = Math.Max(HighestScoreLifeTime, lastScore);
    }
}
