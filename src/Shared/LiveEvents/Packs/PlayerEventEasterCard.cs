using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Easter card, which brings a reward on each further day.</summary>
public sealed class PlayerEventEasterCard
{
    [JsonProperty("2")]
    public bool IsBought { get; set; }

    [JsonProperty("3")]
    public long BoughtTime { get; set; }
}
