/*
 * Keeps a separate saved total for each source of points; Count picks the total by action type,
 * and GetProgress adds them up for the base class to compare with the steps.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Festival points, by source.</summary>
public sealed class PlayerEventHalloweenFestival2 : PlayerEventProgress
{
    [JsonProperty("0")]
    public int ArenaEventPoint { get; set; }

    [JsonProperty("1")]
    public int CampaignEventPoint { get; set; }

    [JsonProperty("2")]
    public int DailyDungeonEventPoint { get; set; }

    [JsonProperty("3")]
    public List<int> ClaimedIdRewards { get; set; } = [];

    [JsonProperty("4")]
    public int PurchasePoint { get; set; }

    protected override List<int> Claimed => ClaimedIdRewards;

    /// <summary>
    /// Totals of 30, 20, 10 and 5 give 65, enough for a step that requires 60.
    /// </summary>
    public override long GetProgress(EventContext context) => ArenaEventPoint + CampaignEventPoint + DailyDungeonEventPoint + PurchasePoint;

    public override void Count(ScoredAction action, long points)
    {
        switch (action.Type)
        {
            case QuestType.COMPLETE_PLAY_ARENA: ArenaEventPoint += (int)points; break;
            case QuestType.CAMPAIGN_WIN: CampaignEventPoint += (int)points; break;
            case QuestType.DAILY_DUNGEON_WIN: DailyDungeonEventPoint += (int)points; break;
            // Takes every type not listed above, so a new source without its own case raises
            // PurchasePoint.
            default: PurchasePoint += (int)points; break;
        }
    }
}
