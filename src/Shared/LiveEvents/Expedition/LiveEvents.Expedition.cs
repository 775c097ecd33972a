using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>The player's expedition maps, with a new one each day.</summary>
    public static readonly LiveEvent<PlayerEventExpeditionCheckin> Expedition = new(EVENT_EXPEDITION)
    {
        Claims = [new DailyMapClaim()], EventCurrency = MoneyType.ExpeditionCoin
    };

    /// <summary>Expeditions to the lands that the maps lead to.</summary>
    public static readonly LiveEvent<PlayerEventExpeditionChallenge> ExpeditionChallenge = new(EVENT_EXPEDITION_MAP_CHALLENGE);
}
