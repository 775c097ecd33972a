using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for the number of days on which the player logged in.</summary>
public sealed class PlayerEventLoginDays : IEventTrack, IDailyEventProgress, IEventProgress
{
    /// <summary>Claimed milestones: each is a number of login days.</summary>
    [JsonProperty("1")]
    public List<int> ClaimedMilestones { get; set; } = [];

    /// <summary>Days of the event on which the player logged in, starting at 0.</summary>
    [JsonProperty("2")]
    public List<int> LoginDays { get; set; } = [];

    [JsonIgnore]
    public int LoginDayCount => LoginDays.Count;

    public StepState StateOf(RewardStep step, EventContext context) =>
        ClaimedMilestones.Contains(step.Id) ? StepState.Claimed : LoginDayCount >= step.Id ? StepState.Ready : StepState.NotReached;

    public long GetProgress(EventContext context) => LoginDayCount;

    public void Claim(int days, EventContext context) => ClaimedMilestones.Add(days);

    public void BeginDay(int day, int daysPassed)
    {
        if (!LoginDays.Contains(day)) LoginDays.Add(day);
    }
}
