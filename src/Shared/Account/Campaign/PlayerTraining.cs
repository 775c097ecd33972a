using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The hero that trains while nobody plays.</summary>
public sealed class PlayerTraining
{
    /// <summary>-1 for nobody.</summary>
    [JsonProperty("0")]
    public int HeroId { get; set; } = -1;

    [JsonProperty("1")]
    public int StageId { get; set; }

    [JsonProperty("2")]
    public long StartTime { get; set; }
}
