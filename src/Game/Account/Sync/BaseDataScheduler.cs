using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A record that grows old: screens ask for a new one before they show it.</summary>
public abstract class BaseDataScheduler
{
    [JsonIgnore]
    public long TimeToGetData { get; private set; }

    /// <summary>Makes it old at once.</summary>
    [JsonIgnore]
    public bool ForceGetNewData { get; set; }

    /// <summary>It is good for so many seconds.</summary>
    public void SetTimeGetData(long seconds) => TimeToGetData = GameManager.GetCurrentTime() + seconds;

    public virtual bool IsNeedRefresh() => ForceGetNewData || GameManager.GetCurrentTime() > TimeToGetData;
}
