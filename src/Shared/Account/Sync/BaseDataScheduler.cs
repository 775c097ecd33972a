using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A cached record that expires. Screens request a new one before they show it.</summary>
public abstract class BaseDataScheduler
{
    [JsonIgnore]
    public long ExpireTime { get; set; }

    /// <summary>Makes the record expire immediately.</summary>
    [JsonIgnore]
    public bool ForceRefresh { get; set; }
}
