/*
 * Ties an event type to two functions: Read turns the serialized text into a record object, and
 * Install puts that object into the matching property of PlayerEvents. Of looks up the pair, and
 * what Read returns is meant for Install of the same block. Both work with plain objects, so
 * blocks for different record classes fit into one dictionary. A type without an entry gives null.
 */
namespace Eightfold;

/// <summary>How the record of an event is read and taken over. An event that keeps one adds its line; what has none is read past.</summary>
internal sealed record PlayerEventBlock(Func<string, object> Read, Action<PlayerEvents, object> Install)
{
    /// <summary>
    /// Some events share a record class but not a property: PlayerEventQuests serves the enhance
    /// gear, new year and 7 day events. The compiler can't notice if such a line assigns to the
    /// wrong property. A type listed twice wouldn't fail either, as the later line replaces the
    /// earlier one.
    /// </summary>
    private static readonly Dictionary<GameEventType, PlayerEventBlock> All = new()
    {
        [GameEventType.EVENT_BATTLE_PASS] = For<PlayerEventBattlePass>((events, record) => events.PlayerEventBattlePass = record),
        [GameEventType.EVENT_GOLDEN_TIME] = For<PlayerEventGoldenTime>((events, record) => events.PlayerEventGoldenTime = record),
        [GameEventType.EVENT_LUCKY_DAY] = For<PlayerEventLuckyDay>((events, record) => events.PlayerEventLuckyDay = record),
        [GameEventType.EVENT_WEEKLY_CHALLENGE] = For<PlayerEventWeeklyChallenge>((events, record) => events.PlayerEventWeeklyChallenge = record),
        [GameEventType.EVENT_BINGO] = For<PlayerEventBingo>((events, record) => events.PlayerEventBingo = record),
        [GameEventType.EVENT_SUIT_UP] = For<PlayerEventSuitUp>((events, record) => events.PlayerEventSuitUp = record),
        [GameEventType.EVENT_VIDEVU_SHOP] = For<PlayerEventVidevuShop>((events, record) => events.PlayerEventVidevuShop = record),
        [GameEventType.EVENT_TAVERN] = For<PlayerEventTavern>((events, record) => events.PlayerEventTavern = record),
        [GameEventType.EVENT_ARENA_QUEST] = For<PlayerEventArenaQuest>((events, record) => events.PlayerEventArenaQuest = record),
        [GameEventType.EVENT_ENHANCE_GEAR_QUEST] = For<PlayerEventQuests>((events, record) => events.PlayerEventQuestEnhanceGear = record),
        [GameEventType.EVENT_HALLOWEEN_FESTIVAL_2] = For<PlayerEventHalloweenFestival2>((events, record) => events.PlayerEventHalloweenFestival2 = record),
        [GameEventType.EVENT_NEW_YEAR_CHALLENGE] = For<PlayerEventQuests>((events, record) => events.PlayerEventNewYearChallenge = record),
        [GameEventType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST] = For<PlayerEventDailyQuests>((events, record) => events.PlayerEventLunarNewYearDailyQuest = record),
        [GameEventType.EVENT_7_DAY_CHALLENGE] = For<PlayerEventQuests>((events, record) => events.PlayerEvent7DaysChallenge = record),
        [GameEventType.GUILD_WAR] = For<PlayerEventGuildWar>((events, record) => events.PlayerEventGuildWar = record),
        [GameEventType.EVENT_VALENTINE_MAZE] = For<PlayerEventValentineMazeOfLove>((events, record) => events.PlayerEventValentineMazeOfLove = record),
        [GameEventType.EVENT_BOSS_TRIAL] = For<PlayerEventBossTrial>((events, record) => events.PlayerEventBossTrial = record),
        [GameEventType.EVENT_STARTER_ACCUMULATION] = For<PlayerEventStarterAccumulation>((events, record) => events.PlayerEventStarterAccumulation = record),
        [GameEventType.EVENT_SECRET_BOX] = For<PlayerEventSecretBox>((events, record) => events.PlayerEventSecretBox = record),
        [GameEventType.EVENT_MID_AUTUMN] = For<PlayerEventBattlePassMidAutumn>((events, record) => events.PlayerEventBattlePassMidAutumn = record),
        [GameEventType.EVENT_NEW_SERVER_QUEST] = For<PlayerEventDailyQuests>((events, record) => events.PlayerEventNewServerQuest = record),
    };

    /// <summary>Null for an event that the client keeps nothing of.</summary>
    public static PlayerEventBlock? Of(GameEventType type) => All.GetValueOrDefault(type);

    /// <summary>
    /// The cast holds because both functions are made here for the same T; a record of an unrelated
    /// class throws an InvalidCastException. The class constraint is needed to pass Unpack as a
    /// function that returns object, since value types don't convert that way.
    /// </summary>
    private static PlayerEventBlock For<T>(Action<PlayerEvents, T> install) where T : class =>
        new(ByteBuf.Unpack<T>, (events, record) => install(events, (T)record));
}
