using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Request to awaken a piece of equipment.</summary>
public sealed class ItemAwakenMessage : Outbound
{
    [JsonProperty("0")]
    public int ItemUId { get; set; }

    /// <summary>Unique ids of the copies that are consumed.</summary>
    [JsonProperty("1")]
    public List<int> CopyItemUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
