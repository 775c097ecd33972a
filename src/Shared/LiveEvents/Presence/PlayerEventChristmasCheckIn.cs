using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Gifts in the ice: one thaws with each day on which the player comes, and they wait for him, in any order.</summary>
public sealed class PlayerEventChristmasCheckIn : IEventTrack, IEventDaily, IEventClock
{
    [JsonProperty("0")]
    public int TotalDayCheckin { get; set; }

    /// <summary>By the server's clock.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    [JsonProperty("2")]
    public List<int> ListDayClaimed { get; set; } = [];

    public StepState StateOf(RewardStep step, EventMoment now) =>
        ListDayClaimed.Contains(step.Id) ? StepState.Claimed : step.Id <= TotalDayCheckin ? StepState.Ready : StepState.Later;

    public void Claim(int day, EventMoment now)
    {
        ListDayClaimed.Add(day);
        LastTimeCheckIn = now.Now;
    }

    public long? SecondsTo(RewardStep step, EventMoment now) => step.Id == TotalDayCheckin + 1 ? IEventClock.ToNextDay(now) : null;

    public void BeginDay(int day, int passed) => TotalDayCheckin++;
}
