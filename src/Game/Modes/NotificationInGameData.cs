namespace Eightfold;

/// <summary>What the player has done since the game began: nobody is reminded of it in this run.</summary>
public static class NotificationInGameData
{
    public static bool IsClaimedDailyReward { get; set; }

    public static bool IsCameDailyDungeon { get; set; }

    public static bool IsCameSurvival { get; set; }
}
