/*
 * Defines events that pay for how much a player does: gems spent, chests opened, fights in the
 * arena. Counts lists the quest types that matter, with a target or the name of a points column
 * where needed, and Worth gives the table for those columns. Claims tie a request to a reward
 * table, and the record type holds the player's standing. Armoury and BetterChances have no
 * Counts, and the arena card also sells a pack whose purchase writes to two records and the
 * player's info.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>What events give for so much of something that one does.</summary>
public static partial class LiveEvents
{
    /// <summary>
    /// Spending money is one quest type for different currencies, so the target narrows the deed to
    /// gems.
    /// </summary>
    public static readonly LiveEvent<PlayerEventMilestones> SpentGem = Milestones(EVENT_SPENT_GEM,
        new TrackClaim(OpCode.EVENT_SPEND_GEM_CLAIM, Loaders.EventSpendGemData, IdWidth.Short),
        new EventDeed(QuestType.SPEND_MONEY, (int)MoneyType.Gem));
    public static readonly LiveEvent<PlayerEventMilestones> VipPoints = Milestones(EVENT_ACCUMULATION_1,
        new TrackClaim(OpCode.EVENT_ACCUMULATION_REWARD_CLAIM, Loaders.EventAccumulation1Data, IdWidth.Short) { IsKept = true },
        new EventDeed(QuestType.EARN_MONEY, (int)MoneyType.VipPoint));
    public static readonly LiveEvent<PlayerEventMilestones> BronzeChests = Milestones(EVENT_GACHA_BASIC,
        new TrackClaim(OpCode.EVENT_GACHA_BASIC_CLAIM, Loaders.EventGachaTimeBasic, IdWidth.Byte),
        new EventDeed(QuestType.OPEN_GACHA_BASIC));
    public static readonly LiveEvent<PlayerEventMilestones> GoldenChests = Milestones(EVENT_GACHA_PREMIUM,
        new TrackClaim(OpCode.EVENT_GACHA_PREMIUM_CLAIM, Loaders.EventGachaTimePremium, IdWidth.Byte),
        new EventDeed(QuestType.OPEN_GACHA_PREMIUM));
    /// <summary>
    /// Basic and premium chests share one total here. Each deed names its own column of Worth, so
    /// the table can value them differently.
    /// </summary>
    public static readonly LiveEvent<PlayerEventMilestones> ChestPoints = new(EVENT_GACHA_POINT)
    {
        Claims = [new TrackClaim(OpCode.EVENT_GACHA_POINT_CLAIM, Loaders.EventGachaPointData, IdWidth.Byte)],
        Counts = [new EventDeed(QuestType.OPEN_GACHA_BASIC, Points: "basic"), new EventDeed(QuestType.OPEN_GACHA_PREMIUM, Points: "premium")],
        Worth = Loaders.EventGachaPoints,
    };
    /// <summary>
    /// The claim takes a ClaimWire of two widths, Short and Byte, where the neighbouring events
    /// pass a single one.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPurchaseDays> PurchaseDays = new(EVENT_ACCUMULATION_2)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ACCUMULATION_2_CLAIM, Loaders.EventAccumulation2Data, new ClaimWire(IdWidth.Short, IdWidth.Byte)) { IsKept = true }],
        Counts = [new EventDeed(QuestType.BUY_PACK)],
    };
    /// <summary>
    /// A lost fight scores too, from lose_event_point, so Worth has to hold both columns.
    /// </summary>
    public static readonly LiveEvent<PlayerEventGloryWeek> GloryWeek = new(EVENT_GLORY_WEEK)
    {
        Claims = [new TrackClaim(OpCode.EVENT_GLORY_WEEK_EXCHANGE, Loaders.EventGloryWeekData, IdWidth.Byte)],
        Counts = [new EventDeed(QuestType.ARENA_WIN, Points: "win_event_point"), new EventDeed(QuestType.ARENA_LOSE, Points: "lose_event_point")],
        Worth = Loaders.EventGloryWeekPoints,
    };
    public static readonly LiveEvent<PlayerEventEnhanceGear> EnhanceGear = new(EVENT_ENHANCE_GEAR)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ENHANCE_GEAR_CLAIM, Loaders.EventEnhanceGearData, IdWidth.Byte)],
        Counts = [new EventDeed(QuestType.SPEND_AT_FORGE, (int)MoneyType.Gold)], Worth = Loaders.EventEnhanceGearPoints,
    };
    public static readonly LiveEvent<PlayerEventThreeDayChallenge> ThreeDays = new(EVENT_THREE_DAY_CHALLENGE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_THREE_DAY_CLAIM, Loaders.EventThreeDayChallenge, IdWidth.Byte)],
        Counts = [new EventDeed(QuestType.ACCOUNT_COMPLETE_DAILY_QUEST), new EventDeed(QuestType.BUY_PACK)],
    };
    public static readonly LiveEvent<PlayerEventHalloweenFestival2> HalloweenFestival = new(EVENT_HALLOWEEN_FESTIVAL_2)
    {
        Moved = NotificationType.EVENT_FESTIVAL_2_UPDATE, Renewing = [NotificationType.EVENT_FESTIVAL_2_UPDATE],
        Claims = [new TrackClaim(OpCode.EVENT_HALLOWEEN_FESTIVAL_2_CLAIM_REWARD, Loaders.EventHalloweenFestival2Data, IdWidth.Byte)],
        Counts =
        [
            new EventDeed(QuestType.CAMPAIGN_WIN, Points: "campaign"), new EventDeed(QuestType.COMPLETE_PLAY_ARENA, Points: "arena"),
            new EventDeed(QuestType.DAILY_DUNGEON_WIN, Points: "dungeon"), new EventDeed(QuestType.BUY_PACK, Points: "purchase")
        ],
        Worth = Loaders.EventHalloweenFestival2Points,
    };
    public static readonly LiveEvent<PlayerEventArenaCard> ArenaCard = new(EVENT_ARENA_CARD)
    {
        Claims =
        [
            new GiftClaim(OpCode.EVENT_ARENA_CARD_CLAIM_REWARD,
                (standing, now) => standing is PlayerEventArenaCard { IsBought: true } card ? card.Earned(now) : null)
            {
                // Clears wins and defeats together, since one claim covers both. The claim gives
                // null until IsBought is set, so there is nothing to collect without the card.
                IsKept = true,
                Note = standing => (((PlayerEventArenaCard)standing).UnclaimedWin, ((PlayerEventArenaCard)standing).UnclaimedLose) = (0, 0),
            },
        ],
        Shop = Packs(EVENT_ARENA_CARD, Loaders.EventArenaCardData, OpCode.EVENT_ARENA_CARD_PURCHASE_PACK) with
        {
            Limits = [], IsHad = (buyer, _) => Of<PlayerEventArenaCard>(EVENT_ARENA_CARD, buyer).IsBought,
            Also = (buyer, _) =>
            {
                // One purchase sets a flag in two records. IsHad reads the first to refuse a
                // second card, as Limits is empty and sets no bound; HasCard passes the news to
                // the arena quest event.
                Of<PlayerEventArenaCard>(EVENT_ARENA_CARD, buyer).IsBought = Of<PlayerEventArenaQuest>(EVENT_ARENA_QUEST, buyer).HasCard = true;
                // Who paid as the event ended has a card that is over, too.
                var run = buyer.Events.GetEventTime(EVENT_ARENA_CARD);
                // With a run the card ends when the run does, however late it was bought. Without
                // one it ends now.
                buyer.Info.ArenaCardEnd = run?.EndTime ?? buyer.Rules.Now;
                // Data id 0 stands in for a missing run, and an id without content gives an
                // interval of 0.
                buyer.Info.ArenaCardInterval =
                    buyer.Rules.Get(Loaders.EventArenaCardFights).GetEventCollection(run?.DataId ?? 0)?.Content.TicketRegenInterval ?? 0;
            },
        },
        Counts = [new EventDeed(QuestType.ARENA_WIN), new EventDeed(QuestType.ARENA_LOSE)], IsAnnounced = true,
    };

    /// <summary>
    /// Is claimed through a ShelfClaim instead of a TrackClaim, and has no Counts, so no deed is
    /// tied to it here.
    /// </summary>
    public static readonly LiveEvent<PlayerEventGachaCollection> Armoury = new(EVENT_GACHA_COLLECTION)
    {
        Claims = [new ShelfClaim(OpCode.EVENT_EQUIPMENT_COLLECTION_CLAIM, Loaders.EventGachaCollectionData)],
    };
    public static readonly LiveEvent<PlayerEventPlain> BetterChances = new(EVENT_GACHA_RATE_UP);

    /// <summary>
    /// Sets no Worth, so it suits a deed without Points, which has no column to look up.
    /// </summary>
    private static LiveEvent<PlayerEventMilestones> Milestones(GameEventType type, TrackClaim claim, EventDeed deed) =>
        new(type) { Claims = [claim], Counts = [deed] };
}
