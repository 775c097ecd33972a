using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What beginners are offered after the first packs; in one of them they choose a thing themselves.</summary>
[StoredAs("PlayerStarterPack2")]
public sealed class PlayerStarterPack2
{
    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> BoughtIds { get; set; } = [];

    /// <summary>The numbers of what was chosen, from 1 on, by the pack.</summary>
    [JsonProperty("1")]
    public Dictionary<int, List<int>> ItemSelected { get; set; } = [];

    /// <summary>0 until it began.</summary>
    [JsonProperty("2")]
    public long TimeStart { get; set; }

    /// <inheritdoc cref="PlayerStarterPack.HadShow"/>
    [JsonIgnore]
    public bool HadShow { get; set; }
}
