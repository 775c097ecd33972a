using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A point for all quests of a day, and one for a purchase on it.</summary>
public sealed class PlayerEventThreeDayChallenge : PlayerEventProgress, IEventDaily
{
    [JsonProperty("1")]
    public int Point { get; set; }

    /// <summary>Today's quests have brought their point.</summary>
    [JsonProperty("2")]
    public bool IsCompleteQuest { get; set; }

    /// <summary>So has a purchase.</summary>
    [JsonProperty("3")]
    public bool IsPurchase { get; set; }

    [JsonProperty("4")]
    public List<int> ClaimedIds { get; set; } = [];

    protected override List<int> Claimed => ClaimedIds;

    public override long Reached(EventMoment now) => Point;

    public override void Count(EventDeed deed, long times)
    {
        var isPurchase = deed.Done == QuestType.BUY_PACK;
        if (!(isPurchase ? IsPurchase : IsCompleteQuest)) Point++;
        if (isPurchase) IsPurchase = true;
        else IsCompleteQuest = true;
    }

    public void BeginDay(int day, int passed) => (IsCompleteQuest, IsPurchase) = (false, false);
}
