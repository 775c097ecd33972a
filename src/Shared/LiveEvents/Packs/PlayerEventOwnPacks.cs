using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought of packs that the player puts together, and what he put into them.</summary>
public sealed class PlayerEventOwnPacks : IEventChoices
{
    [JsonProperty("0")]
    public Dictionary<int, int> Bought { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, List<int>> Chosen { get; set; } = [];
}
