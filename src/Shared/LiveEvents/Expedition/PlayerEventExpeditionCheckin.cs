using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Whether the player has had today's map.</summary>
public sealed class PlayerEventExpeditionCheckin : IEventDaily
{
    [JsonProperty("0")]
    public bool IsClaimed { get; set; }

    /// <summary>The day of the event that the next claim is for.</summary>
    [JsonProperty("1")]
    public int ClaimDay { get; set; }

    public void BeginDay(int day, int passed) => (IsClaimed, ClaimDay) = (false, day);
}
