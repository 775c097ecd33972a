using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Second offer for new players. They choose the content of one of its packs.</summary>
[StoredAs("PlayerStarterPack2")]
public sealed class PlayerStarterPack2
{
    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Numbers of the chosen items by pack, starting at 1.</summary>
    [JsonProperty("1")]
    public Dictionary<int, List<int>> SelectedNumbers { get; set; } = [];

    /// <summary>0 until the offer has begun.</summary>
    [JsonProperty("2")]
    public long TimeStart { get; set; }

    /// <inheritdoc cref="PlayerStarterPack.IsShown"/>
    [JsonIgnore]
    public bool IsShown { get; set; }
}
