using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of event boxes that the player has found in the campaign today.</summary>
public sealed class PlayerEventBoxes : IDailyEventProgress
{
    [JsonProperty("1")]
    public int DailyBoxCount { get; set; }

    public void BeginDay(int day, int daysPassed) => DailyBoxCount = 0;
}
