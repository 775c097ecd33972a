using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer of whole sets for the player's heroes.</summary>
[StoredAs("PlayerFullSetOffer")]
public sealed class PlayerFullSetOffer
{
    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> BoughtState { get; set; } = [];

    /// <summary>The player has seen what is offered now.</summary>
    [JsonIgnore]
    public bool IsShown { get; set; }
}
