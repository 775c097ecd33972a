/*
 * Counts days with a purchase, not purchases: Count raises ClaimableDay once, then not again until
 * BeginDay clears the flag.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for days with a purchase, whatever its price.</summary>
public sealed class PlayerEventPurchaseDays : PlayerEventProgress, IEventDaily
{
    [JsonProperty("0")]
    public int ClaimableDay { get; set; }

    [JsonProperty("1")]
    public List<int> ClaimedDay { get; set; } = [];

    [JsonProperty("2")]
    public bool IsBoughtToday { get; set; }

    protected override List<int> Claimed => ClaimedDay;

    public override long Reached(EventContext context) => ClaimableDay;

    public override void Count(ScoredAction action, long purchases)
    {
        // Three purchases in one day add 1. The flag must be read before it is set, or no day
        // would count.
        if (!IsBoughtToday) ClaimableDay++;
        IsBoughtToday = true;
    }

    public void BeginDay(int day, int daysPassed) => IsBoughtToday = false;
}
