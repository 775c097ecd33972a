using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A pet, and what it is fed.</summary>
public sealed class PetUpgradeMessage : Outbound
{
    [JsonProperty("0")]
    public int PetUId { get; set; }

    /// <summary>How much of each.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> ListFoodPetIds { get; set; } = [];

    /// <summary>Other pets, by their own numbers.</summary>
    [JsonProperty("2")]
    public List<int> ListPetUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
