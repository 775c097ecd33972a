using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in this season's tower.</summary>
[StoredAs("PlayerTower")]
public sealed class PlayerTower : ISeasonRecord
{
    [JsonProperty("0")]
    public long CurrentSeason { get; set; }

    /// <summary>Data id of the season's tower.</summary>
    [JsonProperty("1")]
    public int CurrentData { get; set; }

    /// <summary>Highest completed floor by difficulty.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> CurrentDifficultFloor { get; set; } = [];

    public int CalculateCurrentFloor(int difficult) => CurrentDifficultFloor.Of(difficult);

    public void ComputeCurrentDifficultFloor(int currentFloorId, int currentDifficult) => CurrentDifficultFloor[currentDifficult] = currentFloorId;

    public void BeginSeason(EventTime season)
    {
        CurrentData = season.DataId;
        CurrentDifficultFloor.Clear();
    }
}
