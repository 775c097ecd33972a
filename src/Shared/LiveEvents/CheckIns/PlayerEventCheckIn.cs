using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the weekly check-in event.</summary>
public sealed class PlayerEventCheckIn : PlayerEventSequentialCheckIn
{
    /// <summary>Time of the last claim, by the server's clock.</summary>
    [JsonProperty("1")]
    public long LastClaimTime { get; set; }

    [JsonProperty("2")]
    public override int CurrentDay { get; set; }

    public override void Claim(int day, EventContext context)
    {
        base.Claim(day, context);
        LastClaimTime = context.Now;
    }
}
