using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in the three-day challenge: one point a day for completing all daily quests, and one for a purchase.</summary>
public sealed class PlayerEventThreeDayChallenge : PlayerEventProgress, IDailyEventProgress
{
    [JsonProperty("1")]
    public int Points { get; set; }

    /// <summary>Whether today's point for the quests was granted.</summary>
    [JsonProperty("2")]
    public bool HasQuestPointToday { get; set; }

    /// <summary>Whether today's point for a purchase was granted.</summary>
    [JsonProperty("3")]
    public bool HasPurchasePointToday { get; set; }

    [JsonProperty("4")]
    public List<int> ClaimedRewards { get; set; } = [];

    protected override List<int> ClaimedStepIds => ClaimedRewards;

    public override long GetProgress(EventContext context) => Points;

    public override void CountAction(ScoredAction action, long amount)
    {
        var isPurchase = action.Type == QuestType.BUY_PACK;
        if (!(isPurchase ? HasPurchasePointToday : HasQuestPointToday)) Points++;
        if (isPurchase) HasPurchasePointToday = true;
        else HasQuestPointToday = true;
    }

    public void BeginDay(int day, int daysPassed) => (HasQuestPointToday, HasPurchasePointToday) = (false, false);
}
