namespace Eightfold;

/// <summary>Countdown to the end of the boss trial's season. The next season has another boss and new quests.</summary>
public sealed class BossTrialCountdown : SeasonCountdown
{
    protected override GameEventType Event => GameEventType.EVENT_BOSS_TRIAL;

    protected override string DescriptionKey => "event_boss_trial_info";

    protected override void Reload()
    {
        AccountDataHandler.RequestParts(PlayerDataType.EVENT_TIME);
        LiveEventRequests.RequestProgress(Event);
    }
}
