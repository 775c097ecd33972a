using Newtonsoft.Json;

namespace Eightfold;

/// <summary>All rewards in a response. A list that the server left out counts as empty.</summary>
public sealed class FullReward
{
    [JsonProperty("0")]
    public List<PlayerEquipment> Items { get; set; } = [];

    [JsonProperty("1")]
    public List<Resource> Rewards { get; set; } = [];

    [JsonProperty("2")]
    public List<Pet> Pets { get; set; } = [];

    [JsonProperty("3")]
    public List<PlayerItemMap> PlayerItemMaps { get; set; } = [];

    /// <summary>All rewards, in display order.</summary>
    public List<ICellViewInventoryData> GetDataShow() => [.. Items, .. Rewards, .. Pets, .. PlayerItemMaps];

    /// <summary>Whether there is equipment or a resource. Pets and maps don't count: they have popups of their own.</summary>
    public bool IsHaveAnyReward() => Items.Count > 0 || Rewards.Count > 0;
}
