using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in this season's tower.</summary>
[StoredAs("PlayerTower")]
public sealed class PlayerTower : ISeasonRecord
{
    [JsonProperty("0")]
    public long CurrentSeason { get; set; }

    /// <summary>Data id of the season's run, which selects the tower's tables.</summary>
    [JsonProperty("1")]
    public int DataId { get; set; }

    /// <summary>Highest completed floor by difficulty.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> CompletedFloors { get; set; } = [];

    public int GetCompletedFloor(int difficulty) => CompletedFloors.GetValueOrDefault(difficulty);

    public void SetCompletedFloor(int floorId, int difficulty) => CompletedFloors[difficulty] = floorId;

    public void BeginSeason(EventRun season)
    {
        DataId = season.DataId;
        CompletedFloors.Clear();
    }
}
