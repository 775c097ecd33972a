/*
 * Maps an event type to the panel that shows it. ScreenOf walks the private Screens table from the
 * top and takes the panel of the first entry whose array contains the type; a type in no entry
 * gets PanelType.EventScreen. The public arrays are themselves entries of that table, so adding a
 * type to one of them also changes the screen it opens on. Static fields are initialised in
 * textual order, so each array must stay declared above Screens, or the table would store null for
 * it.
 */
namespace Eightfold;

/// <summary>Groups of events that run together, such as all events of the Halloween festival.</summary>
public static class EventGroups
{
    /// <summary>
    /// Screens holds this same array instance, not a copy, so a changed element also changes what
    /// ScreenOf finds.
    /// </summary>
    public static readonly GameEventType[] Halloween =
        [
            GameEventType.EVENT_HALLOWEEN_CHECK_IN, GameEventType.EVENT_HALLOWEEN_BUNDLE, GameEventType.EVENT_HALLOWEEN_FESTIVAL_1,
            GameEventType.EVENT_HALLOWEEN_FESTIVAL_2
        ];

    public static readonly GameEventType[] NewYear =
        [
            GameEventType.EVENT_NEW_YEAR_STORE, GameEventType.EVENT_NEW_YEAR_BUNDLE, GameEventType.EVENT_NEW_YEAR_CHECK_IN,
            GameEventType.EVENT_NEW_YEAR_CHALLENGE
        ];

    public static readonly GameEventType[] LunarNewYear =
    [
        GameEventType.EVENT_LUNAR_NEW_YEAR_CHECK_IN, GameEventType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST, GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA,
        GameEventType.EVENT_LUNAR_NEW_YEAR_BUNDLE, GameEventType.EVENT_LUNAR_NEW_YEAR_BOX,
    ];

    public static readonly GameEventType[] Easter =
        [GameEventType.EVENT_EASTER_CHECKIN, GameEventType.EVENT_EASTER_SHOP, GameEventType.EVENT_EASTER_PREMIUM_CARD, GameEventType.EVENT_EASTER_BOX];

    public static readonly GameEventType[] Expedition =
        [
            GameEventType.EVENT_EXPEDITION, GameEventType.EVENT_EXPEDITION_MAP_CHALLENGE, GameEventType.EVENT_EXPEDITION_SHOP,
            GameEventType.EVENT_EXPEDITION_OFFER
        ];

    public static readonly GameEventType[] NewServer =
        [
            GameEventType.EVENT_NEW_SERVER_CHECKIN, GameEventType.EVENT_NEW_SERVER_QUEST, GameEventType.EVENT_NEW_SERVER_DICE,
            GameEventType.EVENT_NEW_SERVER_OFFER
        ];

    public static readonly GameEventType[] RudevavRelease =
        [GameEventType.EVENT_RUDEVAV_TRAINING, GameEventType.EVENT_RUDEVAV_TREASURE, GameEventType.EVENT_RUDEVAV_OFFER];

    /// <summary>
    /// Events with a panel to themselves stand here as one-element arrays. For EVENT_EASTER_BOX the
    /// search passes Halloween, NewYear and LunarNewYear, matches Easter and gives
    /// EventEasterScreen. Without a match Array.Find returns a default tuple, whose Events is null,
    /// and ScreenOf tests for that.
    /// </summary>
    private static readonly (GameEventType[] Events, PanelType Screen)[] Screens =
    [
        (Halloween, PanelType.EventHalloweenScreen), (NewYear, PanelType.EventNewYearScreen),
        (LunarNewYear, PanelType.EventLunarNewYearScene),
        (Easter, PanelType.EventEasterScreen), (NewServer, PanelType.EventNewServerScreen),
        ([GameEventType.EVENT_CHRISTMAS_CHECK_IN], PanelType.EventFrozenCheckin),
        ([GameEventType.EVENT_WEEKLY_SHOP], PanelType.WeeklyShop), ([GameEventType.EVENT_PIGGY_GEM], PanelType.GemPiggyBank),
        ([GameEventType.EVENT_PIGGY_GOLD], PanelType.GoldPiggyBank),
        (RudevavRelease, PanelType.RudevavReleaseScreen), (Expedition, PanelType.EventExpeditionScreen),
    ];

    /// <summary>Returns the screen that shows an event. Events without a screen of their own share one.</summary>
    public static PanelType ScreenOf(GameEventType eventType) =>
        Array.Find(Screens, eventGroup => eventGroup.Events.Contains(eventType)) is { Events: not null } found ? found.Screen : PanelType.EventScreen;
}
