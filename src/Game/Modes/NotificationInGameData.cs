namespace Eightfold;

/// <summary>Activities of the player in this session. Push notifications that would remind the player of them are omitted.</summary>
public static class NotificationInGameData
{
    public static bool IsClaimedDailyReward { get; set; }

    public static bool IsCameDailyDungeon { get; set; }

    public static bool IsCameSurvival { get; set; }
}
