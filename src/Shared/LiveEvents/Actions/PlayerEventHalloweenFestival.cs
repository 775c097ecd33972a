/*
 * Splits the player's points over four counters and reports their sum as progress, so the counter
 * chosen affects the breakdown but not the total. CountAction picks it by quest type, and the base
 * class compares the sum with the amount that a reward step requires.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's points in the Halloween festival, by the game mode or purchase that earned them.</summary>
public sealed class PlayerEventHalloweenFestival : PlayerEventProgress
{
    [JsonProperty("0")]
    public int ArenaPoints { get; set; }

    [JsonProperty("1")]
    public int CampaignPoints { get; set; }

    [JsonProperty("2")]
    public int DungeonPoints { get; set; }

    [JsonProperty("3")]
    public List<int> ClaimedRewards { get; set; } = [];

    [JsonProperty("4")]
    public int PurchasePoints { get; set; }

    protected override List<int> ClaimedStepIds => ClaimedRewards;

    public override long GetProgress(EventContext context) => ArenaPoints + CampaignPoints + DungeonPoints + PurchasePoints;

    public override void CountAction(ScoredAction action, long points)
    {
        switch (action.Type)
        {
            case QuestType.COMPLETE_PLAY_ARENA: ArenaPoints += (int)points; break;
            case QuestType.CAMPAIGN_WIN: CampaignPoints += (int)points; break;
            case QuestType.DAILY_DUNGEON_WIN: DungeonPoints += (int)points; break;
            // Catches all types not listed above, so a newly scored type counts as a purchase
            // without any error.
            default: PurchasePoints += (int)points; break;
        }
    }
}
