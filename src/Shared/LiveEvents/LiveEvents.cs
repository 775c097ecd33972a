/*
 * Declares the events for logins, quests, points, battles and wheels, and collects the events of
 * the whole class in All. Each field joins an event type with its claims, notifications, screen or
 * shop, and the type argument names the player's record for it. All finds the fields by reflection
 * on first use, sorts them by type and keeps the result. RecordOf depends on it to create a
 * player's record, so an event that All does not contain has no working shop rules.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>
/// All live events. A new one needs a field here, a type for the player's record, a table in <c>conf/event</c> and a
/// page template. The schedule is in <c>conf/event/event_times.csv</c>.
/// </summary>
public static partial class LiveEvents
{
    /// <summary>
    /// Stays null until All is first read, then holds the dictionary for good. That first read must
    /// come after all event fields are assigned: OfType drops null values, so events not yet set
    /// would be left out permanently. GetFields returns public fields only, which skips this one
    /// and means that a new event must be public to be found. Two events of equal type make
    /// ToDictionary throw, also when two enum names share a value.
    /// </summary>
    private static Dictionary<GameEventType, LiveEvent>? _all;

    // Rewards for logging in
    public static readonly LiveEvent<PlayerEventGoldenTime> GoldenTime = new(EVENT_GOLDEN_TIME)
    {
        Claims = [new TrackClaim(OpCode.EVENT_GOLDEN_TIME_CLAIM, AssetPaths.GoldenTimeRewards, IdWidth.Byte)],
    };
    public static readonly LiveEvent<PlayerEventLuckyDay> LuckyDay = new(EVENT_LUCKY_DAY)
    {
        Claims = [new TrackClaim(OpCode.EVENT_LUCKY_DAY_CLAIM, AssetPaths.EventLuckyDayData, IdWidth.Byte)],
    };
    public static readonly LiveEvent<PlayerEventLoginDays> WeeklyChallenge = new(EVENT_WEEKLY_CHALLENGE)
    {
        Claims = [new TrackClaim(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, AssetPaths.LoginDayRewards, IdWidth.Byte)],
    };
    /// <summary>
    /// Both claims read the same table, one without payment and one for watching an ad. Neither
    /// message carries an id, but the first adds two flags.
    /// </summary>
    public static readonly LiveEvent<PlayerEventCheckIn> CheckIn = new(EVENT_CHECK_IN)
    {
        Claims =
        [
            new TrackClaim(OpCode.EVENT_CHECK_IN_CLAIM, AssetPaths.EventCheckInData, new ClaimFormat(IdWidth.None, FlagCount: 2)),
            new TrackClaim(OpCode.EVENT_CHECK_IN_CLAIM_BY_ADS, AssetPaths.EventCheckInData, IdWidth.None) { PaymentMethod = PaymentMethod.Ad },
        ],
    };

    // Quests
    public static readonly LiveEvent<PlayerEventTavern> Tavern = new(EVENT_TAVERN)
    {
        Claims = [new QuestClaim(OpCode.EVENT_TAVERN_QUEST_CLAIM, AssetPaths.TavernQuests, IdWidth.Int)],
        ProgressNotification = NotificationType.EVENT_TAVERN_QUEST_UPDATE, ClaimableNotification = NotificationType.EVENT_TAVERN_QUEST_DONE,
    };
    /// <summary>
    /// The total reward is null as long as one quest is in state Doing: with 20 quests and 19
    /// finished there is none. Quests in other states do not hold it back, so a finished quest need
    /// not be claimed first.
    /// </summary>
    public static readonly LiveEvent<PlayerEventQuests> SevenDayChallenge = new(EVENT_7_DAY_CHALLENGE)
    {
        Claims =
        [
            new QuestClaim(OpCode.EVENT_7_DAY_CHALLENGE_QUEST_CLAIM, AssetPaths.Event7DayChallengeData, IdWidth.Short),
            new GiftClaim(OpCode.EVENT_7_DAY_CHALLENGE_TOTAL_REWARD, (progress, context) =>
                ((PlayerEventQuests)progress).QuestProgress.Any(QuestState.Doing) ? null
                    : context.Get(AssetPaths.Event7DayBigRewardData)!.Content.Steps[0].Rewards)
            {
                // The preview skips the quest check but reads the same first step, so the table
                // must be loaded and hold one. The reward lambda does not look at
                // IsTotalRewardClaimed, so IsClaimed and MarkClaimed are what keeps the gift from
                // being paid twice.
                PreviewRewards = context => context.Get(AssetPaths.Event7DayBigRewardData)!.Content.Steps[0].Rewards,
                IsClaimed = progress => ((PlayerEventQuests)progress).IsTotalRewardClaimed,
                MarkClaimed = progress => ((PlayerEventQuests)progress).IsTotalRewardClaimed = true,
            },
        ],
        ProgressNotification = NotificationType.EVENT_7_DAY_CHALLENGE_QUEST_UPDATE,
        ClaimableNotification = NotificationType.EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE,
    };
    public static readonly LiveEvent<PlayerEventQuests> NewYearChallenge = new(EVENT_NEW_YEAR_CHALLENGE)
    {
        Claims = [new QuestClaim(OpCode.EVENT_NEW_YEAR_CHALLENGE_QUEST_CLAIM, AssetPaths.EventNewYearChallengeData, IdWidth.Short)],
        ProgressNotification = NotificationType.EVENT_NEW_YEAR_CHALLENGE_QUEST_UPDATE,
        ClaimableNotification = NotificationType.EVENT_NEW_YEAR_CHALLENGE_QUEST_DONE,
    };
    /// <summary>
    /// The quest id travels as a Byte here, not as a Short as in NewYearChallenge, so ids in this
    /// table must not exceed 255.
    /// </summary>
    public static readonly LiveEvent<PlayerEventQuests> EnhanceGearQuests = new(EVENT_ENHANCE_GEAR_QUEST)
    {
        Claims = [new QuestClaim(OpCode.EVENT_ENHANCE_GEAR_QUEST_CLAIM, AssetPaths.EventQuestEnhanceGear, IdWidth.Byte)],
        ProgressNotification = NotificationType.EVENT_ENHANCE_GEAR_QUEST_UPDATE, ClaimableNotification = NotificationType.EVENT_ENHANCE_GEAR_QUEST_DONE,
    };
    /// <summary>
    /// Individual and bulk claims have separate requests but use the same QuestClaim object, as
    /// CreateDailyQuestEvent shows.
    /// </summary>
    public static readonly LiveEvent<PlayerEventDailyQuests> LunarNewYearQuests = CreateDailyQuestEvent(
        EVENT_LUNAR_NEW_YEAR_DAILY_QUEST,
            new QuestClaim(OpCode.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_CLAIM, AssetPaths.EventLunarNewYearDailyQuestData, IdWidth.Short),
        OpCode.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_CLAIM_ALL,
        NotificationType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_UPDATE, NotificationType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_DONE);
    public static readonly LiveEvent<PlayerEventDailyQuests> NewServerQuests = CreateDailyQuestEvent(
        EVENT_NEW_SERVER_QUEST, new QuestClaim(OpCode.EVENT_NEW_SERVER_QUEST_CLAIM, AssetPaths.EventNewServerQuestData, IdWidth.Short),
        OpCode.EVENT_NEW_SERVER_QUEST_CLAIM_ALL, NotificationType.EVENT_NEW_SERVER_QUEST_UPDATE, NotificationType.EVENT_NEW_SERVER_QUEST_COMPLETE);
    /// <summary>
    /// One quest table serves a normal and a premium claim, so a change to it affects both.
    /// IsMailedAtEnd is set here for the normal claim only.
    /// </summary>
    public static readonly LiveEvent<PlayerEventArenaQuest> ArenaQuests = new(EVENT_ARENA_QUEST)
    {
        Claims =
        [
            new QuestClaim(OpCode.EVENT_ARENA_QUEST_NORMAL_CLAIM, AssetPaths.EventArenaQuestData, IdWidth.Byte) { IsMailedAtEnd = true },
            new PremiumQuestClaim(OpCode.EVENT_ARENA_QUEST_PREMIUM_CLAIM, AssetPaths.EventArenaQuestData)
        ],
        ProgressNotification = NotificationType.EVENT_ARENA_QUEST_UPDATE, ClaimableNotification = NotificationType.EVENT_ARENA_QUEST_DONE,
    };

    // Points
    public static readonly LiveEvent<PlayerEventStarterAccumulation> StarterAccumulation = new(EVENT_STARTER_ACCUMULATION)
    {
        Screen = PanelType.StarterPurchaseRewards, Claims = [new TreeClaim()],
        ClaimableNotification = NotificationType.STARTER_ACCUMULATION_PACK_1_CLAIMABLE,
        RefreshNotifications =
        [
            NotificationType.STARTER_ACCUMULATION_OPEN, NotificationType.STARTER_ACCUMULATION_PACK_1_CLAIMABLE,
            NotificationType.STARTER_ACCUMULATION_PACK_2_CLAIMABLE,
        ],
    };

    // Battles
    public static readonly LiveEvent<PlayerEventBossTrial> BossTrial = new(EVENT_BOSS_TRIAL)
    {
        Screen = PanelType.EventBossTrialMenuScreen, ProgressNotification = NotificationType.EVENT_TRIAL_BOSS_QUEST_UPDATE
    };
    /// <summary>
    /// Has neither claims nor a shop here. The field makes the type known to All and leads to the
    /// guild screen.
    /// </summary>
    public static readonly LiveEvent<PlayerEventGuildWar> GuildWar = new(GUILD_WAR) { Screen = PanelType.GuildScreen };

    // Wheels
    public static readonly LiveEvent<PlayerEventPacks> CelestialHaven = new(EVENT_CELESTIAL_HAVEN)
    {
        PrizeWheel = new PrizeWheel(OpCode.EVENT_CELESTIAL_HAVEN_SPIN, AssetPaths.CelestialHavenWheel), EventCurrency = MoneyType.FairyPeach,
        Shop = CreateExchangePacks(EVENT_CELESTIAL_HAVEN, AssetPaths.CelestialHavenExchangePacks, OpCode.EVENT_CELESTIAL_HAVEN_EXCHANGE, IdWidth.Byte),
    };

    /// <summary>
    /// The same claim instance goes into Claims and BulkClaims, so claiming one quest and claiming
    /// all follow the same table and rules. Passing two separate instances could let them drift
    /// apart.
    /// </summary>
    private static LiveEvent<PlayerEventDailyQuests> CreateDailyQuestEvent(GameEventType type, QuestClaim claim, OpCode bulkRequest,
        NotificationType progressNotification, NotificationType claimableNotification) =>
        new(type) { Claims = [claim], BulkClaims = [new BulkClaim(bulkRequest, claim)], ProgressNotification = progressNotification,
            ClaimableNotification = claimableNotification };

    /// <summary>All events by type. The event screens show their tabs in this order.</summary>
    public static Dictionary<GameEventType, LiveEvent> All => _all ??=
        typeof(LiveEvents).GetFields().Select(fieldInfo => fieldInfo.GetValue(null)).OfType<LiveEvent>()
            .OrderBy(liveEvent => liveEvent.Type).ToDictionary(liveEvent => liveEvent.Type);
}
