using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The offer for those who have just found their feet.</summary>
[StoredAs("PlayerStarterPack")]
public sealed class PlayerStarterPack
{
    [JsonProperty("0")]
    public List<int> BoughtIds { get; set; } = [];

    /// <summary>0 until it began.</summary>
    [JsonProperty("1")]
    public long TimeStartPack { get; set; }

    /// <summary>Several such offers are tried; below 0 he gets none.</summary>
    [JsonProperty("2")]
    public int Group { get; set; }

    /// <summary>The player has seen it today.</summary>
    [JsonIgnore]
    public bool HadShow { get; set; }
}
