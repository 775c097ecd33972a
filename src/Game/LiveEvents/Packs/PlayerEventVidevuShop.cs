using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought of Videvu's packs.</summary>
public sealed class PlayerEventVidevuShop
{
    /// <summary>How often, by the pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> VidevuShopBoughts { get; set; } = [];
}
