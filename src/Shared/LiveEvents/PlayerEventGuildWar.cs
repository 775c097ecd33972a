using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's own part in the war of his guild.</summary>
public sealed class PlayerEventGuildWar
{
    /// <summary>The stages he has fought in, for the guild that he belongs to.</summary>
    [JsonProperty("0")]
    public List<int> PlayedStageIds { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedStageIds { get; set; } = [];

    /// <summary>How his whole guild stands. It comes beside this record, and is kept with the guild.</summary>
    [JsonIgnore]
    public GuildWar War { get; set; } = new();

    public bool CanClaimReward(int stageId) => PlayedStageIds.Contains(stageId) && !ClaimedStageIds.Contains(stageId) && War.CurrentGuildStageId > stageId;

    /// <summary>The time of the war was chosen: whoever shows it asks the server first.</summary>
    [JsonIgnore]
    public bool IsNeedUpdate { get; set; }
}
