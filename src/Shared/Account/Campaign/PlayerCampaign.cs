using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in the campaign.</summary>
[StoredAs("PlayerCampaign")]
public sealed class PlayerCampaign : IStageProgress
{
    /// <summary>Full id of the stage that was most recently cleared for the first time.</summary>
    [JsonProperty("0")]
    public int NewestClearedStage { get; set; }

    /// <summary>Quest mask by full stage id, with a bit for each completed quest.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> QuestMasks { get; set; } = [];

    /// <summary>Full ids of the stages whose hidden artefact was found.</summary>
    [JsonProperty("2")]
    public List<int> ArtifactStageIds { get; set; } = [];

    /// <summary>Claimed star rewards by full map id, with a bit for each.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> ClaimedStarRewardMasks { get; set; } = [];

    Dictionary<int, int> IStageProgress.ClaimedRewardMasks => ClaimedStarRewardMasks;

    [JsonProperty("4")]
    public PlayerTraining PlayerTraining { get; set; } = new();

    /// <summary>Full id of the stage that was played last, for analytics.</summary>
    [JsonProperty("5")]
    public int LastPlayedStageId { get; set; }

    /// <summary>Ads watched today to multiply a battle's gold.</summary>
    [JsonProperty("6")]
    public int GoldAdsWatched { get; set; }

    /// <summary>Ads watched today to get buff cards for the campaign.</summary>
    [JsonProperty("7")]
    public int BuffAdsWatched { get; set; }

    /// <summary>Ads watched today to multiply a battle's experience.</summary>
    [JsonProperty("8")]
    public int ExpAdsWatched { get; set; }

    public bool HasClearedStage(int stageId) => QuestMasks.IsCleared(stageId);

    public int GetStarCount(int fullStageId) => QuestMasks.GetStarCount(fullStageId);

    public void RecordVictory(int stageId, int questMask)
    {
        if (QuestMasks.RecordVictory(stageId, questMask)) NewestClearedStage = stageId;
    }

    public void ClaimStarReward(int mapId, int rewardIndex) => ClaimedStarRewardMasks.Claim(mapId, rewardIndex);

    /// <summary>Whether another ad can multiply the gold of a battle today.</summary>
    public bool CanMultiplyGold(StageResultAdsData rules) => HasClearedStage(rules.RequiredStageId) && GoldAdsWatched < rules.MaxDailyAds;

    /// <summary>Whether another ad can multiply the experience of a battle today.</summary>
    public bool CanMultiplyExp(StageResultAdsData rules) => HasClearedStage(rules.RequiredStageId) && ExpAdsWatched < rules.MaxDailyAds;

    public void AddArtifactStage(int stageId) => ArtifactStageIds.Add(stageId);

    public bool HasFoundArtifact(int stageId) => ArtifactStageIds.Contains(stageId);
}
