using Newtonsoft.Json;

namespace Eightfold;

/// <summary>An event that sells one thing, once.</summary>
public sealed class PlayerEventOnlyPack
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }
}
