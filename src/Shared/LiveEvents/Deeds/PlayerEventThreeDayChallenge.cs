using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in the three-day challenge: one point a day for completing all daily quests, and one for a purchase.</summary>
public sealed class PlayerEventThreeDayChallenge : PlayerEventProgress, IEventDaily
{
    [JsonProperty("1")]
    public int Point { get; set; }

    /// <summary>Whether today's point for the quests was granted.</summary>
    [JsonProperty("2")]
    public bool IsCompleteQuest { get; set; }

    /// <summary>Whether today's point for a purchase was granted.</summary>
    [JsonProperty("3")]
    public bool IsPurchase { get; set; }

    [JsonProperty("4")]
    public List<int> ClaimedIds { get; set; } = [];

    protected override List<int> Claimed => ClaimedIds;

    public override long Reached(EventContext context) => Point;

    public override void Count(ScoredAction action, long times)
    {
        var isPurchase = action.Type == QuestType.BUY_PACK;
        if (!(isPurchase ? IsPurchase : IsCompleteQuest)) Point++;
        if (isPurchase) IsPurchase = true;
        else IsCompleteQuest = true;
    }

    public void BeginDay(int day, int daysPassed) => (IsCompleteQuest, IsPurchase) = (false, false);
}
