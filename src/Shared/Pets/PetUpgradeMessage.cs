using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to upgrade a pet by feeding it.</summary>
public sealed class PetUpgradeMessage : Outbound
{
    [JsonProperty("0")]
    public int PetUId { get; set; }

    /// <summary>Amount of food by id.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> FoodCounts { get; set; } = [];

    /// <summary>Unique ids of the pets that are consumed.</summary>
    [JsonProperty("2")]
    public List<int> ConsumedPetUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
