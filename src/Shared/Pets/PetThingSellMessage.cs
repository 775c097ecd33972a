using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Pets that are to be sold, by their own numbers.</summary>
public sealed class PetThingSellMessage : Outbound
{
    [JsonProperty("0")]
    public List<int> ListPetUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
