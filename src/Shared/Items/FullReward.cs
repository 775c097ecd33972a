using Newtonsoft.Json;

namespace Eightfold;

/// <summary>All rewards in a response. A list that the server left out counts as empty.</summary>
public sealed class FullReward
{
    [JsonProperty("0")]
    public List<EquipmentPiece> Equipment { get; set; } = [];

    [JsonProperty("1")]
    public List<Resource> Resources { get; set; } = [];

    [JsonProperty("2")]
    public List<Pet> Pets { get; set; } = [];

    [JsonProperty("3")]
    public List<ExpeditionMap> ExpeditionMaps { get; set; } = [];

    /// <summary>All rewards, in display order.</summary>
    public List<IInventoryEntry> GetAll() => [.. Equipment, .. Resources, .. Pets, .. ExpeditionMaps];

    /// <summary>Whether there is equipment or a resource. Pets and maps don't count: they have popups of their own.</summary>
    public bool HasEquipmentOrResources() => Equipment.Count > 0 || Resources.Count > 0;
}
