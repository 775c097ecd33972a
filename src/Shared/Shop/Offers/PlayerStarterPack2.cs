using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Second offer for new players. They choose the content of one of its packs.</summary>
[StoredAs("PlayerStarterPack2")]
public sealed class PlayerStarterPack2
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Chosen items by pack, as positions in <see cref="PurchasePack.SelectableItems"/>, starting at 1.</summary>
    [JsonProperty("1")]
    public Dictionary<int, List<int>> SelectedPositions { get; set; } = [];

    /// <summary>Start time of the offer; 0 until it has begun.</summary>
    [JsonProperty("2")]
    public long StartTime { get; set; }

    /// <summary>Whether the player has seen the offer today, so that the home screen doesn't open it again.</summary>
    [JsonIgnore]
    public bool IsSeen { get; set; }
}
