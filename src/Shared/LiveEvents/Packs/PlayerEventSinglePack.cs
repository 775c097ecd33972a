using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Record for an event that sells a single pack, once.</summary>
public sealed class PlayerEventSinglePack
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }
}
