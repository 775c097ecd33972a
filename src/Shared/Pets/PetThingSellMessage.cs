using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to sell pets, by their unique ids.</summary>
public sealed class PetThingSellMessage : Outbound
{
    [JsonProperty("0")]
    public List<int> ListPetUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
