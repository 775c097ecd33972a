/*
 * Holds the player's standing in the live events, with one nullable property for each event it
 * covers. Several events share a progress type, so the property, not the type, tells which event a
 * standing belongs to. Code that reads one has to handle null before it uses quests, claims or
 * points.
 */
namespace Eightfold;

/// <summary>How the player stands in each event; null until the server has told.</summary>
public sealed class PlayerEvents
{
    /// <summary>
    /// Shares its type with the new year and gear quests below, so mixing them up still compiles.
    /// </summary>
    public PlayerEventQuests? PlayerEvent7DaysChallenge { get; set; }

    public PlayerEventQuests? PlayerEventNewYearChallenge { get; set; }

    public PlayerEventQuests? PlayerEventQuestEnhanceGear { get; set; }

    /// <summary>
    /// This type and the one for the new server keep quest progress by quest id.
    /// </summary>
    public PlayerEventDailyQuests? PlayerEventLunarNewYearDailyQuest { get; set; }

    public PlayerEventDailyQuests? PlayerEventNewServerQuest { get; set; }

    public PlayerEventArenaQuest? PlayerEventArenaQuest { get; set; }

    public PlayerEventGoldenTime? PlayerEventGoldenTime { get; set; }

    public PlayerEventLuckyDay? PlayerEventLuckyDay { get; set; }

    public PlayerEventWeeklyChallenge? PlayerEventWeeklyChallenge { get; set; }

    public PlayerEventSuitUp? PlayerEventSuitUp { get; set; }

    public PlayerEventVidevuShop? PlayerEventVidevuShop { get; set; }

    public PlayerEventTavern? PlayerEventTavern { get; set; }

    public PlayerEventBattlePass? PlayerEventBattlePass { get; set; }

    public PlayerEventBattlePassMidAutumn? PlayerEventBattlePassMidAutumn { get; set; }

    public PlayerEventBingo? PlayerEventBingo { get; set; }

    public PlayerEventHalloweenFestival2? PlayerEventHalloweenFestival2 { get; set; }

    public PlayerEventBossTrial? PlayerEventBossTrial { get; set; }

    public PlayerEventGuildWar? PlayerEventGuildWar { get; set; }

    public PlayerEventStarterAccumulation? PlayerEventStarterAccumulation { get; set; }

    /// <summary>
    /// Both lands use PlayerLand, a type without the event prefix.
    /// </summary>
    public PlayerLand? PlayerEventFrozenLand { get; set; }

    public PlayerLand? PlayerEventRareduLand { get; set; }

    public PlayerEventValentineMazeOfLove? PlayerEventValentineMazeOfLove { get; set; }

    public PlayerEventSecretBox? PlayerEventSecretBox { get; set; }
}
