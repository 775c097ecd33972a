using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's own part in the guild war.</summary>
public sealed class PlayerEventGuildWar
{
    /// <summary>Stages in which the player has fought for the current guild.</summary>
    [JsonProperty("0")]
    public List<int> PlayedStageIds { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedStageIds { get; set; } = [];

    /// <summary>State of the whole guild. It is sent along with this record, but saved with the guild.</summary>
    [JsonIgnore]
    public GuildWar War { get; set; } = new();

    public bool CanClaimReward(int stageId) => PlayedStageIds.Contains(stageId) && !ClaimedStageIds.Contains(stageId) && War.CurrentGuildStageId > stageId;

    /// <summary>Whether the date of the war was set since the last update. Screens ask the server for a new record before they show it.</summary>
    [JsonIgnore]
    public bool IsNeedUpdate { get; set; }
}
