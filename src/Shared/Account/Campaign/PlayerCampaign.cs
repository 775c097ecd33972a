using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the player has come in the campaign.</summary>
[StoredAs("PlayerCampaign")]
public sealed class PlayerCampaign : IStarRecord
{
    /// <summary>The full id of the stage that was cleared last for the first time.</summary>
    [JsonProperty("0")]
    public int Stage { get; set; }

    /// <summary>By full stage id: a bit for each quest of the stage that was met.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> CampaignProcess { get; set; } = [];

    /// <summary>Stages whose hidden artefact was found.</summary>
    [JsonProperty("2")]
    public List<int> HiddenCollects { get; set; } = [];

    /// <summary>By map id: a bit for each reward that was claimed.</summary>
    [JsonProperty("3")]
    public Dictionary<int, int> MapStarRewarded { get; set; } = [];

    Dictionary<int, int> IStarRecord.RewardsClaimed => MapStarRewarded;

    [JsonProperty("4")]
    public PlayerTraining PlayerTraining { get; set; } = new();

    [JsonProperty("5")]
    public int LastStagePlay { get; set; }

    /// <summary>Adverts watched today for a better reward.</summary>
    [JsonProperty("6")]
    public int CurrentCountAdsReward { get; set; }

    [JsonProperty("7")]
    public int TimeWatchAds { get; set; }

    /// <summary>Adverts watched today for more experience.</summary>
    [JsonProperty("8")]
    public int CurrentCountAdsEXP { get; set; }

    public bool IsPassStage(int stageId) => CampaignProcess.IsPassed(stageId);

    public int GetNumberStar(int fullStageId) => CampaignProcess.StarsOf(fullStageId);

    public void AddCompleteCampaign(int stageId, int questMask)
    {
        if (CampaignProcess.Win(stageId, questMask)) Stage = stageId;
    }

    public void ClaimStarReward(int mapId, int rewardIndex) => MapStarRewarded.Claim(mapId, rewardIndex);

    /// <summary>Whether an advert can still better the reward of a battle today.</summary>
    public bool CanShowAdsReward(StageResultAdsData rules) => IsPassStage(rules.Condition) && CurrentCountAdsReward < rules.AdsDailyLimit;

    /// <summary>The same for experience.</summary>
    public bool CanShowAdsExp(StageResultAdsData rules) => IsPassStage(rules.Condition) && CurrentCountAdsEXP < rules.AdsDailyLimit;

    public void AddHiddenReward(int stageId) => HiddenCollects.Add(stageId);

    public bool IsHaveItemHidden(int stageId) => HiddenCollects.Contains(stageId);
}
