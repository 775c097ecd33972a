/*
 * Counts a day once, however many purchases it has: the first one raises the total and sets a
 * flag, which blocks the rest until BeginDay clears it.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for days with a purchase, whatever its price.</summary>
public sealed class PlayerEventPurchaseDays : PlayerEventProgress, IDailyEventProgress
{
    [JsonProperty("0")]
    public int PurchaseDayCount { get; set; }

    [JsonProperty("1")]
    public List<int> ClaimedDays { get; set; } = [];

    [JsonProperty("2")]
    public bool HasPurchaseToday { get; set; }

    protected override List<int> ClaimedStepIds => ClaimedDays;

    public override long GetProgress(EventContext context) => PurchaseDayCount;

    public override void CountAction(ScoredAction action, long purchases)
    {
        // Three purchases in one day add 1, as the amount isn't read.
        if (!HasPurchaseToday) PurchaseDayCount++;
        HasPurchaseToday = true;
    }

    public void BeginDay(int day, int daysPassed) => HasPurchaseToday = false;
}
