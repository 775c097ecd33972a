using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in a land of an event or a hero.</summary>
public sealed class PlayerLand : IStageProgress
{
    /// <summary>Full id of the stage that was most recently cleared for the first time; 0 for none.</summary>
    [JsonProperty("0")]
    public int NewestClearedStageId { get; set; }

    int IStageProgress.NewestClearedStage => NewestClearedStageId;

    /// <summary>Bit mask of completed quests by full stage id.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> QuestMasks { get; set; } = [];

    /// <summary>Bit mask of claimed rewards by full map id.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> ClaimedStarRewardMasks { get; set; } = [];

    Dictionary<int, int> IStageProgress.ClaimedRewardMasks => ClaimedStarRewardMasks;

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("3")]
    public int LastStage { get; set; }

    /// <summary>Stages won with the land's hero whose reward was claimed.</summary>
    [JsonProperty("4")]
    public List<int> ClaimedHeroBonusStages { get; set; } = [];

    /// <summary>All stages won with the land's hero, claimed or not.</summary>
    [JsonProperty("5")]
    public List<int> EarnedHeroBonusStages { get; set; } = [];

    /// <summary>Number of purchases by bundle.</summary>
    [JsonProperty("6")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    public void RecordVictory(int stageId, int questMask)
    {
        if (QuestMasks.RecordVictory(stageId, questMask)) NewestClearedStageId = stageId;
    }

    /// <summary>Returns the state of the reward for winning a stage with the land's hero.</summary>
    public StepState HeroBonusStateOf(int stageId) =>
        ClaimedHeroBonusStages.Contains(stageId) ? StepState.Claimed : EarnedHeroBonusStages.Contains(stageId) ? StepState.Ready : StepState.NotReached;

    /// <summary>Marks all earned rewards for winning with the land's hero as claimed.</summary>
    public void ClaimHeroBonus() => ClaimedHeroBonusStages = [.. ClaimedHeroBonusStages.Union(EarnedHeroBonusStages)];

    /// <summary>
    /// Lets the player earn the claimed rewards again, by winning the stages again with the land's hero. Unclaimed
    /// rewards remain available.
    /// </summary>
    public void ResetClaimedHeroBonus() => (EarnedHeroBonusStages, ClaimedHeroBonusStages) = ([.. EarnedHeroBonusStages.Except(ClaimedHeroBonusStages)], []);

    public void ClaimStarReward(int mapId, int rewardIndex) => ClaimedStarRewardMasks.Claim(mapId, rewardIndex);
}
