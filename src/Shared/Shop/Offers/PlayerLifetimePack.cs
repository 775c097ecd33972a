using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Pack that is bought once, and then brings a reward every day.</summary>
[StoredAs("PlayerLifetimePack")]
public sealed class PlayerLifetimePack
{
    [JsonProperty("0")]
    public bool BoughtState { get; set; }
}
