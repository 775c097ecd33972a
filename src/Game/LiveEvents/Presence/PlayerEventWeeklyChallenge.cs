using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for so many days on which the player came.</summary>
public sealed class PlayerEventWeeklyChallenge : IEventTrack
{
    /// <summary>For how many days he has claimed something.</summary>
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    /// <summary>Those of the event on which he came, from 0 on.</summary>
    [JsonProperty("2")]
    public List<int> LoginDays { get; set; } = [];

    [JsonIgnore]
    public int TotalLogin => LoginDays.Count;

    public bool IsClaimed(int days) => Claimed.Contains(days);

    public bool CanClaim(RewardStep step, EventMoment now) => !IsClaimed(step.Id) && TotalLogin >= step.Id;

    public void Claim(int days) => Claimed.Add(days);

    public void BeginDay(int day)
    {
        if (!LoginDays.Contains(day)) LoginDays.Add(day);
    }
}
