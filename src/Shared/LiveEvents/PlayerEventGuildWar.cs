using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's own progress in the guild war.</summary>
public sealed class PlayerEventGuildWar
{
    /// <summary>Stages in which the player has fought for the current guild.</summary>
    [JsonProperty("0")]
    public List<int> PlayedStageIds { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedStageIds { get; set; } = [];

    /// <summary>State of the war for the whole guild. Sent along with this record, but saved with the guild.</summary>
    [JsonIgnore]
    public GuildWar War { get; set; } = new();

    public bool CanClaimReward(int stageId) => PlayedStageIds.Contains(stageId) && !ClaimedStageIds.Contains(stageId) && War.CurrentStageId > stageId;

    /// <summary>
    /// Whether the start time of the war was set since the last update. Screens then request a new record before they
    /// show the war.
    /// </summary>
    [JsonIgnore]
    public bool IsOutdated { get; set; }
}
