using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's own part in the war of his guild.</summary>
public sealed class PlayerEventGuildWar
{
    /// <summary>The stages he has fought in.</summary>
    [JsonProperty("0")]
    public List<int> PlayedStageIds { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedStageIds { get; set; } = [];

    /// <param name="war">How the whole guild stands.</param>
    public bool CanClaimReward(int stageId, GuildWar war) => PlayedStageIds.Contains(stageId) && !ClaimedStageIds.Contains(stageId) && war.CurrentGuildStageId > stageId;

    /// <summary>The time of the war was chosen: whoever shows it asks the server first.</summary>
    [JsonIgnore]
    public bool IsNeedUpdate { get; set; }
}
