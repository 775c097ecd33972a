/*
 * Ties the lands of two live events to their event types, their PlayerLand progress and their
 * screens.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    public static readonly LiveEvent<PlayerLand> FrozenLand = new(EVENT_FROZEN_LAND) { Screen = PanelType.EventFrozenLandCampaignScreen };
    public static readonly LiveEvent<PlayerLand> RareduLand = new(EVENT_RAREDU_LAND) { Screen = PanelType.RareduSchoolScreen };
}
