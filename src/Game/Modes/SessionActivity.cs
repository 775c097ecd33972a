namespace Eightfold;

/// <summary>Activities of the player in this session. Push notifications that would remind the player of them are omitted.</summary>
public static class SessionActivity
{
    public static bool HasPlayedDailyDungeon { get; set; }

    public static bool HasPlayedSurvival { get; set; }
}
