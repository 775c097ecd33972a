using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for days on which the player bought something, however much that was.</summary>
public sealed class PlayerEventPurchaseDays : PlayerEventProgress, IEventDaily
{
    [JsonProperty("0")]
    public int ClaimableDay { get; set; }

    [JsonProperty("1")]
    public List<int> ClaimedDay { get; set; } = [];

    [JsonProperty("2")]
    public bool IsBoughtToday { get; set; }

    protected override List<int> Claimed => ClaimedDay;

    public override long Reached(EventMoment now) => ClaimableDay;

    public override void Count(EventDeed deed, long purchases)
    {
        if (!IsBoughtToday) ClaimableDay++;
        IsBoughtToday = true;
    }

    public void BeginDay(int day, int passed) => IsBoughtToday = false;
}
