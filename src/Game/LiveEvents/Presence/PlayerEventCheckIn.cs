using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A week of gifts: one a day, in their order.</summary>
public sealed class PlayerEventCheckIn : IEventTrack, IEventDaily
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>By the server's clock.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    /// <summary>The day that he has reached, from 1 on.</summary>
    [JsonProperty("2")]
    public int CurrentDay { get; set; }

    public StepState StateOf(RewardStep step, EventMoment now) =>
        step.Id <= TotalDayClaimed ? StepState.Claimed : step.Id == CurrentDay ? StepState.Ready : step.Id < CurrentDay ? StepState.Missed : StepState.Later;

    public bool IsInTurn(int day) => day == TotalDayClaimed + 1;

    public void Claim(int day, EventMoment now) => (TotalDayClaimed, LastTimeCheckIn) = (day, now.Now);

    public void BeginDay(int day, int passed) => CurrentDay += CurrentDay == 0 ? 1 : passed;
}
