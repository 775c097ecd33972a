using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Cached data that expires. Screens request it again before they show it.</summary>
public abstract class ExpiringData
{
    [JsonIgnore]
    public long ExpireTime { get; set; }

    /// <summary>Whether the data has to be requested again even before it expires.</summary>
    [JsonIgnore]
    public bool NeedsRefresh { get; set; }
}
