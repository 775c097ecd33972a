using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The gifts of spring. All that was claimed can be had once more.</summary>
public sealed class PlayerEventEasterCheckIn : PlayerEventDaysInTurn
{
    [JsonProperty("1")]
    public override int CurrentDay { get; set; }

    /// <summary>He has paid for having things once more.</summary>
    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>What he has claimed since he last had it once more.</summary>
    [JsonProperty("3")]
    public List<Resource> PremiumReward { get; set; } = [];

    public override void Claim(int day, EventMoment now)
    {
        base.Claim(day, now);
        PremiumReward.AddRange(now.Get(Loaders.EventEasterCheckInData)!.Content[day]!.Rewards);
    }
}
