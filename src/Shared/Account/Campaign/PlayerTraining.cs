using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Idle training: a hero gains rewards while the player is away.</summary>
public sealed class PlayerTraining
{
    /// <summary>Id of the hero in training; −1 for none.</summary>
    [JsonProperty("0")]
    public int HeroId { get; set; } = -1;

    /// <summary>Full id of the stage whose training rewards the player gets.</summary>
    [JsonProperty("1")]
    public int StageId { get; set; }

    [JsonProperty("2")]
    public long StartTime { get; set; }
}
