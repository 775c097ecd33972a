using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The pack that is bought once and gives something every day from then on.</summary>
[StoredAs("PlayerLifetimePack")]
public sealed class PlayerLifetimePack
{
    [JsonProperty("0")]
    public bool BoughtState { get; set; }
}
