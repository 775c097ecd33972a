using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the player has come in a land beside the campaign: that of an event, or that of a hero.</summary>
public sealed class PlayerLand : IStarRecord
{
    [JsonProperty("0")]
    public int CurrentStage { get; set; }

    int IStarRecord.Stage => CurrentStage;

    /// <summary>By full stage id: a bit for each quest of the stage that was met.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> CampaignProcess { get; set; } = [];

    /// <summary>By full map id: a bit for each reward that was claimed.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> MapStarsReward { get; set; } = [];

    Dictionary<int, int> IStarRecord.RewardsClaimed => MapStarsReward;

    [JsonProperty("3")]
    public int LastStage { get; set; }

    /// <summary>Stages that were won with the land's own hero, and have paid for it.</summary>
    [JsonProperty("4")]
    public List<int> BonusRewardClaimed { get; set; } = [];

    /// <summary>All that were won with him.</summary>
    [JsonProperty("5")]
    public List<int> BonusRewardClaimable { get; set; } = [];

    /// <summary>Purchases by bundle of the land.</summary>
    [JsonProperty("6")]
    public Dictionary<int, int> NumberBought { get; set; } = [];

    public void AddCompleteCampaign(int stageId, int questMask)
    {
        if (CampaignProcess.Win(stageId, questMask)) CurrentStage = stageId;
    }

    /// <summary>How it stands with what winning a stage with the land's hero earns.</summary>
    public StepState BonusOf(int stageId) =>
        BonusRewardClaimed.Contains(stageId) ? StepState.Claimed : BonusRewardClaimable.Contains(stageId) ? StepState.Ready : StepState.Later;

    /// <summary>All that was earned is paid at once.</summary>
    public void ClaimBonusReward() => BonusRewardClaimed = [.. BonusRewardClaimed.Union(BonusRewardClaimable)];

    /// <summary>What was paid can be earned anew, and what still waits goes on waiting.</summary>
    public void RenewBonus() => (BonusRewardClaimable, BonusRewardClaimed) = ([.. BonusRewardClaimable.Except(BonusRewardClaimed)], []);

    public void ClaimStarReward(int mapId, int rewardIndex) => MapStarsReward.Claim(mapId, rewardIndex);
}
