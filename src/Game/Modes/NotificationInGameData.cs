namespace Eightfold;

/// <summary>What the player has done in this session. Push reminders for it are omitted.</summary>
public static class NotificationInGameData
{
    public static bool IsClaimedDailyReward { get; set; }

    public static bool IsCameDailyDungeon { get; set; }

    public static bool IsCameSurvival { get; set; }
}
