using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>The player's maps, and a new one each day.</summary>
    public static readonly LiveEvent<PlayerEventExpeditionCheckin> Expedition = new(EVENT_EXPEDITION)
    {
        Claims = [new MapOfTheDay()], Money = MoneyType.ExpeditionCoin
    };

    /// <summary>Where they lead.</summary>
    public static readonly LiveEvent<PlayerEventExpeditionChallenge> ExpeditionChallenge = new(EVENT_EXPEDITION_MAP_CHALLENGE);
}
