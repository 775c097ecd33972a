using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The card of the spring feast, which brings something on each further day.</summary>
public sealed class PlayerEventEasterCard
{
    [JsonProperty("2")]
    public bool IsBought { get; set; }

    [JsonProperty("3")]
    public long BoughtTime { get; set; }
}
