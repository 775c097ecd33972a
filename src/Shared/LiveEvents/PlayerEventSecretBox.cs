using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the event with one free box a day.</summary>
public sealed class PlayerEventSecretBox : IDailyEventProgress
{
    /// <summary>Whether today's box was opened.</summary>
    [JsonProperty("1")]
    public bool IsClaimed { get; set; }

    public void MarkClaimed() => IsClaimed = true;

    public void BeginDay(int day, int daysPassed) => IsClaimed = false;
}
