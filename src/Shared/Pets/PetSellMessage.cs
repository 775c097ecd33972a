using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to sell pets, by their unique ids.</summary>
public sealed class PetSellMessage : Outbound
{
    [JsonProperty("0")]
    public List<int> PetUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
