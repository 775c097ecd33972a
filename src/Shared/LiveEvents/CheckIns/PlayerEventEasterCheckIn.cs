using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards at Easter. Players who buy the pack get all claimed rewards a second time.</summary>
public sealed class PlayerEventEasterCheckIn : PlayerEventSequentialCheckIn
{
    [JsonProperty("1")]
    public override int CurrentDay { get; set; }

    /// <summary>Whether the player has bought the pack that pays all claimed rewards a second time.</summary>
    [JsonProperty("2")]
    public bool IsBought { get; set; }

    /// <summary>Claimed rewards that haven't been paid a second time yet.</summary>
    [JsonProperty("3")]
    public List<Resource> PremiumRewards { get; set; } = [];

    public override void Claim(int day, EventContext context)
    {
        base.Claim(day, context);
        PremiumRewards.AddRange(context.Get(AssetPaths.EventEasterCheckInData)!.Content[day]!.Rewards);
    }
}
