/*
 * Defines events in which what a player does adds up to rewards, such as spending gems, opening
 * chests or fighting in the arena, plus two that count no action. Client and server call
 * CountAction, which compares the action with the ScoredActions and hands the amount to the
 * record, multiplied by the value in PointsColumn if one is named. The claims tie a request to the
 * reward table. A record type with ScoredActions has to implement IEventCounter, or the cast in
 * CountAction throws.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events that reward the total amount of a player action.</summary>
public static partial class LiveEvents
{
    /// <summary>
    /// The money type is the target of the action, so spending another currency doesn't match. With
    /// no points column the amount counts as it is: 300 gems spent add 300.
    /// </summary>
    public static readonly LiveEvent<PlayerEventMilestones> SpentGems = CreateMilestoneEvent(EVENT_SPENT_GEM,
        new TrackClaim(OpCode.EVENT_SPEND_GEM_CLAIM, AssetPaths.EventSpendGemData, IdWidth.Short),
        new ScoredAction(QuestType.SPEND_MONEY, (int)MoneyType.Gem));
    public static readonly LiveEvent<PlayerEventMilestones> VipPoints = CreateMilestoneEvent(EVENT_ACCUMULATION_1,
        new TrackClaim(OpCode.EVENT_ACCUMULATION_REWARD_CLAIM, AssetPaths.VipPointEventRewards, IdWidth.Short) { IsMailedAtEnd = true },
        new ScoredAction(QuestType.EARN_MONEY, (int)MoneyType.VipPoint));
    public static readonly LiveEvent<PlayerEventMilestones> BronzeChests = CreateMilestoneEvent(EVENT_GACHA_BASIC,
        new TrackClaim(OpCode.EVENT_GACHA_BASIC_CLAIM, AssetPaths.BronzeChestEventRewards, IdWidth.Byte),
        new ScoredAction(QuestType.OPEN_GACHA_BASIC));
    public static readonly LiveEvent<PlayerEventMilestones> GoldenChests = CreateMilestoneEvent(EVENT_GACHA_PREMIUM,
        new TrackClaim(OpCode.EVENT_GACHA_PREMIUM_CLAIM, AssetPaths.GoldenChestEventRewards, IdWidth.Byte),
        new ScoredAction(QuestType.OPEN_GACHA_PREMIUM));
    /// <summary>
    /// Both kinds of chests feed one total, weighted by the run's ChestPointValues. If the column
    /// premium holds 10, opening 3 premium chests adds 30. Without table content for the run the
    /// points are 0, but CountAction still returns true.
    /// </summary>
    public static readonly LiveEvent<PlayerEventMilestones> ChestPoints = new(EVENT_GACHA_POINT)
    {
        Claims = [new TrackClaim(OpCode.EVENT_GACHA_POINT_CLAIM, AssetPaths.ChestPointRewards, IdWidth.Byte)],
        ScoredActions = [new ScoredAction(QuestType.OPEN_GACHA_BASIC, PointsColumn: "basic"),
            new ScoredAction(QuestType.OPEN_GACHA_PREMIUM, PointsColumn: "premium")],
        PointValues = AssetPaths.ChestPointValues,
    };
    public static readonly LiveEvent<PlayerEventPurchaseDays> PurchaseDays = new(EVENT_ACCUMULATION_2)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ACCUMULATION_2_CLAIM, AssetPaths.PurchaseDayRewards,
            new ClaimFormat(IdWidth.Short, IdWidth.Byte)) { IsMailedAtEnd = true }],
        ScoredActions = [new ScoredAction(QuestType.BUY_PACK)],
    };
    public static readonly LiveEvent<PlayerEventGloryWeek> GloryWeek = new(EVENT_GLORY_WEEK)
    {
        Claims = [new TrackClaim(OpCode.EVENT_GLORY_WEEK_EXCHANGE, AssetPaths.EventGloryWeekData, IdWidth.Byte)],
        ScoredActions = [new ScoredAction(QuestType.ARENA_WIN, PointsColumn: "win_event_point"),
            new ScoredAction(QuestType.ARENA_LOSE, PointsColumn: "lose_event_point")],
        PointValues = AssetPaths.GloryWeekPointValues,
    };
    /// <summary>
    /// The action names no PointsColumn, so CountAction hands the plain amount of gold to the
    /// record and doesn't read PointValues itself.
    /// </summary>
    public static readonly LiveEvent<PlayerEventEnhanceGear> EnhanceGear = new(EVENT_ENHANCE_GEAR)
    {
        Claims = [new TrackClaim(OpCode.EVENT_ENHANCE_GEAR_CLAIM, AssetPaths.EventEnhanceGearData, IdWidth.Byte)],
        ScoredActions = [new ScoredAction(QuestType.SPEND_ON_ENHANCING, (int)MoneyType.Gold)], PointValues = AssetPaths.EnhanceGearPointValues,
    };
    /// <summary>
    /// The two actions have no target or points. CountAction passes the matching ScoredAction along
    /// with the amount, which lets the record tell a daily quest from a purchase.
    /// </summary>
    public static readonly LiveEvent<PlayerEventThreeDayChallenge> ThreeDayChallenge = new(EVENT_THREE_DAY_CHALLENGE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_THREE_DAY_CLAIM, AssetPaths.ThreeDayChallengeRewards, IdWidth.Byte) { IsMailedAtEnd = true }],
        ScoredActions = [new ScoredAction(QuestType.ACCOUNT_COMPLETE_DAILY_QUEST), new ScoredAction(QuestType.BUY_PACK)],
    };
    public static readonly LiveEvent<PlayerEventHalloweenFestival> HalloweenFestival = new(EVENT_HALLOWEEN_FESTIVAL_2)
    {
        ProgressNotification = NotificationType.EVENT_FESTIVAL_2_UPDATE, RefreshNotifications = [NotificationType.EVENT_FESTIVAL_2_UPDATE],
        Claims = [new TrackClaim(OpCode.EVENT_HALLOWEEN_FESTIVAL_2_CLAIM_REWARD, AssetPaths.EventHalloweenFestival2Data, IdWidth.Byte)],
        ScoredActions =
        [
            new ScoredAction(QuestType.CAMPAIGN_WIN, PointsColumn: "campaign"), new ScoredAction(QuestType.COMPLETE_PLAY_ARENA, PointsColumn: "arena"),
            new ScoredAction(QuestType.DAILY_DUNGEON_WIN, PointsColumn: "dungeon"), new ScoredAction(QuestType.BUY_PACK, PointsColumn: "purchase")
        ],
        PointValues = AssetPaths.HalloweenFestivalPointValues,
    };
    public static readonly LiveEvent<PlayerEventArenaCard> ArenaCard = new(EVENT_ARENA_CARD)
    {
        Claims =
        [
            new GiftClaim(OpCode.EVENT_ARENA_CARD_CLAIM_REWARD,
                (progress, context) => progress is PlayerEventArenaCard { IsBought: true } card ? card.GetRewards(context) : null)
            {
                // Zeroes both counters after a claim, so the next one starts from new fights. The
                // claim itself returns null until the card is bought, while CountAction doesn't
                // check for the purchase.
                IsMailedAtEnd = true,
                MarkClaimed = progress => (((PlayerEventArenaCard)progress).UnclaimedWins, ((PlayerEventArenaCard)progress).UnclaimedDefeats) = (0, 0),
            },
        ],
        Shop = CreatePacks(EVENT_ARENA_CARD, AssetPaths.EventArenaCardData, OpCode.EVENT_ARENA_CARD_PURCHASE_PACK) with
        {
            Limits = [], IsPurchaseBlocked = (player, _) => RecordOf<PlayerEventArenaCard>(EVENT_ARENA_CARD, player).IsBought,
            OnPurchase = (player, _) =>
            {
                // Two records keep the purchase: IsBought blocks a second one and opens the claim,
                // and HasCard tells the arena quest event. They have to be set together, or the
                // two events disagree.
                RecordOf<PlayerEventArenaCard>(EVENT_ARENA_CARD, player).IsBought = RecordOf<PlayerEventArenaQuest>(EVENT_ARENA_QUEST, player).HasCard = true;
                // If the payment completes after the end of the event, the player still gets the card, although it has expired.
                var run = player.Events.GetRun(EVENT_ARENA_CARD);
                player.Info.ArenaCardEnd = run?.EndTime ?? player.Rules.Now;
                // Falls back to data id 0 without a run, and to an interval of 0 if the table has
                // no content for that id.
                player.Info.ArenaCardInterval =
                    player.Rules.Get(AssetPaths.ArenaCardBenefits).GetEventCollection(run?.DataId ?? 0)?.Content.TicketRegenInterval ?? 0;
            },
        },
        ScoredActions = [new ScoredAction(QuestType.ARENA_WIN), new ScoredAction(QuestType.ARENA_LOSE)], MarksNewPages = true,
    };

    public static readonly LiveEvent<PlayerEventArmoury> Armoury = new(EVENT_GACHA_COLLECTION)
    {
        Claims = [new ShelfClaim(OpCode.EVENT_EQUIPMENT_COLLECTION_CLAIM, AssetPaths.EventGachaCollectionData)],
    };
    /// <summary>
    /// Has nothing to claim, buy or count. The definition supplies the type and what follows from
    /// it, such as the name event_gacha_rate_up.
    /// </summary>
    public static readonly LiveEvent<PlayerEventEmpty> BetterChestChances = new(EVENT_GACHA_RATE_UP);

    /// <summary>
    /// Needs an action without PointsColumn, because PointValues stays null here and CountAction
    /// would fail on it.
    /// </summary>
    private static LiveEvent<PlayerEventMilestones> CreateMilestoneEvent(GameEventType type, TrackClaim claim, ScoredAction action) =>
        new(type) { Claims = [claim], ScoredActions = [action] };
}
