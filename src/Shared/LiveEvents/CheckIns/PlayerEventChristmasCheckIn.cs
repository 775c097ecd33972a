using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards at Christmas. Each login day unlocks the next one; unlocked rewards can be claimed later, in any order.</summary>
public sealed class PlayerEventChristmasCheckIn : IEventTrack, IDailyEventProgress, IEventCountdown
{
    [JsonProperty("0")]
    public int LoginDayCount { get; set; }

    /// <summary>Time of the last claim, by the server's clock.</summary>
    [JsonProperty("1")]
    public long LastClaimTime { get; set; }

    [JsonProperty("2")]
    public List<int> ClaimedDays { get; set; } = [];

    public StepState StateOf(RewardStep step, EventContext context) =>
        ClaimedDays.Contains(step.Id) ? StepState.Claimed : step.Id <= LoginDayCount ? StepState.Ready : StepState.NotReached;

    public void Claim(int day, EventContext context)
    {
        ClaimedDays.Add(day);
        LastClaimTime = context.Now;
    }

    public long? SecondsTo(RewardStep step, EventContext context) => step.Id == LoginDayCount + 1 ? IEventCountdown.SecondsToNextDay(context) : null;

    public void BeginDay(int day, int daysPassed) => LoginDayCount++;
}
