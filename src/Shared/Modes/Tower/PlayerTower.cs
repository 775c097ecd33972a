using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How high the player has come in the tower of this season.</summary>
[StoredAs("PlayerTower")]
public sealed class PlayerTower : ISeasonRecord
{
    [JsonProperty("0")]
    public long CurrentSeason { get; set; }

    /// <summary>Which tower it is.</summary>
    [JsonProperty("1")]
    public int CurrentData { get; set; }

    /// <summary>The floor reached, by difficulty.</summary>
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
