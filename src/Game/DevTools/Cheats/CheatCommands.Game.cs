/*
 * Offers switches, remote configuration, linked account services and small self-tests as commands
 * of the Game page. They act on the managers' singletons, and those with results to read turn them
 * into AccountLine rows for ShowReport. CheatCommands.All builds the list once and keeps it, but
 * the lambdas run on each use, so they see the current state. A parameter's choice pairs a label
 * with a number, and only the number reaches the command.
 */
using static Eightfold.CheatPage;

namespace Eightfold;

/// <summary>Cheats for the program itself, its external services and remote configuration.</summary>
public static partial class CheatCommands
{
    /// <summary>
    /// Both limits are applied to the long before the cast to int, so a huge entry can't overflow:
    /// level 99 becomes 70 and -5 becomes 0, while a count of 0 becomes 1.
    /// </summary>
    private const int MaxEnemyTestLevel = 70, MaxTestValueCount = 10_000;

    /// <summary>
    /// Lands and leaderboards are chosen by position, and the command indexes the same list again,
    /// so the order must not change between showing the choices and running it. The value test
    /// gives one row for each error, and DefaultIfEmpty supplies the success row when there are
    /// none. Device information appears only in test mode, and nothing happens if no CheatManager
    /// is found.
    /// </summary>
    private static CheatCommand[] GameCommands =>
    [
        CheatCommand.Toggle(Game, "Test mode", static () => GameManager.Instance.IsTestModeOn, static isOn => GameManager.Instance.IsTestModeOn = isOn),
        CheatCommand.Toggle(Game, "Only the frame rate", static () => GameManager.Instance.ShowsOnlyFrameRate.Value,
            static isOn => GameManager.Instance.ShowsOnlyFrameRate.Value = isOn),
        CheatCommand.Toggle(Game, "Numbers of single things", static () => GameManager.Instance.ShowsItemIds,
            static isOn => GameManager.Instance.ShowsItemIds = isOn),
        new(Game, "Show what the game costs", static _ => World.Scenes.Find<CheatManager>().OrNull()?.ShowDeviceInfo()),
        new(Game, "Begin the game again", static _ => SceneHelper.ReturnToTitle()) { ClosesBoard = true },
        new(Game, "Level of waiting enemies in test mode",
            static values => GameManager.Instance.EnemyTestLevel = (int)Math.Clamp(values[0], 0, MaxEnemyTestLevel), new CheatParam("level, or 0", Default: 0)),
        new(Game, "A variant of the game", static values => RemoteConfig.Instance.SetOverride((AbTest)values[0], (int)values[1]),
            new("switch") { Choices = static _ => CheatChoices.Instance.ValuesOf<AbTest>() }, new("variant, or -1 for none", Default: 1)),
        new(Game, "Address of this device for messages", static _ => ShowReport("ADDRESS", [new(RemoteConfig.Instance.PushToken)])),
        new(Game, "When the player would be called back",
            static _ => ShowReport("REMINDERS", NotificationsManager.Instance.PlanReminders().OrderBy(static reminder => reminder.Time)
                .Select(static reminder => new AccountLine(reminder.Title, $"{reminder.Time:ddd HH:mm}")))),
        new(Game, "Open a hero's land", static values => MainMenuCanvas.Open(HubNavigation.ScreenOf(Land.HeroLands[values[0]].ReturnScreens.Won)),
            new CheatParam("land") { Choices = static _ => Land.HeroLands.Select(static (land, i) => (land.Name, (long)i)) }) { ClosesBoard = true },
        new(Game, "Boards of the linked account", static values => SocialManager.Instance.ShowLeaderboard(Leaderboards[values[0]].Id),
            new CheatParam("board") { Choices = static _ => Leaderboards.Select(static (board, i) => (board.Name, (long)i)) }),
        new(Game, "Achievements of the linked account", static _ => SocialManager.Instance.ShowAchievement()),
        new(Game, "Progress for the linked account", static values => SocialManager.Instance.ReportProgress($"{values[0]}", values[1]),
            new("achievement", Default: 1), new CheatParam("per cent", Default: 100)),
        new(Game, "Watch an ad", static _ => AdsManager.Instance.ShowAd("developers", static () => Toasts.Show("The ad was watched")))
        {
            ClosesBoard = true
        },
        new(Game, "Try the connection", static values => TestConnection((int)values[0]),
            new CheatParam("header") { Choices = static _ => [("2 bytes of length", 2), ("4 bytes of length", 4)] }),
        new(Game, "Write and read values",
            static values => ShowReport("VALUES", ByteBufferTest.Run((int)Math.Clamp(values[0], 1, MaxTestValueCount), Random.Shared)
            .Select(static error => new AccountLine(error)).DefaultIfEmpty(new AccountLine("All are read as they were written"))),
            new CheatParam("values", Default: MaxTestValueCount)),
        new(Game, "Report a test exception", static _ => Log.Guard(static () => throw new InvalidOperationException("Crash Game Test"), "a trial")),
    ];

    /// <summary>
    /// Choosing "Pumpkins" passes 2, and the board with Leaderboards[2].Id is shown. Labels and ids
    /// come from this one list, so a new board needs only an entry here.
    /// </summary>
    private static (string Name, string Id)[] Leaderboards =>
    [
        ("All", ""),
        ("Score", LeaderboardIdManager.Instance.ScoreLeaderboardId),
        ("Pumpkins", LeaderboardIdManager.Instance.PumpkinLeaderboardId),
        ("Survival", LeaderboardIdManager.Instance.SurvivalLeaderboardId),
    ];

    /// <summary>
    /// The header size and the callback are set in the action given to Add. The log arrives through
    /// OnFinished, which opens the report, so nothing is returned here.
    /// </summary>
    private static void TestConnection(int headerSize) => new SceneObject("connection").Add<ConnectionTest>(connector =>
        (connector.HeaderSize, connector.OnFinished) = (headerSize, static log => ShowReport("THE CONNECTION", log)));
}
