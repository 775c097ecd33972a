using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How many of a season's boxes were found in the campaign today.</summary>
public sealed class PlayerEventBoxes : IEventDaily
{
    [JsonProperty("1")]
    public int DailyBoxCount { get; set; }

    public void BeginDay(int day, int passed) => DailyBoxCount = 0;
}
