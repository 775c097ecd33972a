using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A piece of gear that is to awaken, and what it takes.</summary>
public sealed class ItemAwakenMessage : Outbound
{
    [JsonProperty("0")]
    public int ItemUId { get; set; }

    /// <summary>More of the same, by their own numbers.</summary>
    [JsonProperty("1")]
    public List<int> CopyItemUIds { get; set; } = [];

    public void Serialize(ByteBuf buffer) => buffer.PutJson(this);
}
