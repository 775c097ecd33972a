using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Record of the lifetime pack, which is bought once and grants a reward every day.</summary>
[StoredAs("PlayerLifetimePack")]
public sealed class PlayerLifetimePack
{
    [JsonProperty("0")]
    public bool IsBought { get; set; }
}
