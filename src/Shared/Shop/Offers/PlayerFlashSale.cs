using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Packs that are sold to this player for some hours only.</summary>
[StoredAs("PlayerFlashSale")]
public sealed class PlayerFlashSale
{
    /// <summary>When the sale of each pack began; it ends with a purchase.</summary>
    [JsonProperty("3")]
    public Dictionary<int, long> PackIds { get; set; } = [];

    /// <inheritdoc cref="PlayerStarterPack.HadShow"/>
    [JsonIgnore]
    public bool HadShow { get; set; }
}
