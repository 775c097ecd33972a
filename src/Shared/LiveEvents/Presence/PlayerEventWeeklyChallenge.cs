using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for so many days on which the player came.</summary>
public sealed class PlayerEventWeeklyChallenge : IEventTrack, IEventDaily, IEventReach
{
    /// <summary>For how many days he has claimed something.</summary>
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    /// <summary>Those of the event on which he came, from 0 on.</summary>
    [JsonProperty("2")]
    public List<int> LoginDays { get; set; } = [];

    [JsonIgnore]
    public int TotalLogin => LoginDays.Count;

    public StepState StateOf(RewardStep step, EventMoment now) =>
        Claimed.Contains(step.Id) ? StepState.Claimed : TotalLogin >= step.Id ? StepState.Ready : StepState.Later;

    public long Reached(EventMoment now) => TotalLogin;

    public void Claim(int days, EventMoment now) => Claimed.Add(days);

    public void BeginDay(int day, int passed)
    {
        if (!LoginDays.Contains(day)) LoginDays.Add(day);
    }
}
