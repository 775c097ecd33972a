namespace Eightfold;

/// <summary>How long this boss can still be tried. With the next one come new tasks.</summary>
public sealed class BossTrialClock : SeasonClock
{
    protected override GameEventType Event => GameEventType.EVENT_BOSS_TRIAL;

    protected override string About => "event_boss_trial_info";

    protected override void Renew()
    {
        AccountDataHandler.GetPlayerData(PlayerDataType.EVENT_TIME);
        GameEventHandler.GetPlayerEventData(Event);
    }
}
