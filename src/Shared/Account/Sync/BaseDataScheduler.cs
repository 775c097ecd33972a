using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A record that grows old: screens ask for a new one before they show it.</summary>
public abstract class BaseDataScheduler
{
    [JsonIgnore]
    public long TimeToGetData { get; set; }

    /// <summary>Makes it old at once.</summary>
    [JsonIgnore]
    public bool ForceGetNewData { get; set; }
}
