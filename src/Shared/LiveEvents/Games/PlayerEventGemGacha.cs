using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How many turns of the gem wheel were given to the player today.</summary>
public sealed class PlayerEventGemGacha : IGivenTurns, IEventDaily
{
    [JsonProperty("0")]
    public int Free { get; set; }

    [JsonProperty("1")]
    public int Videos { get; set; }

    public void Count(PurchaseRoad road)
    {
        if (road == PurchaseRoad.Video) Videos++;
        else Free++;
    }

    public void BeginDay(int day, int passed) => (Free, Videos) = (0, 0);
}
