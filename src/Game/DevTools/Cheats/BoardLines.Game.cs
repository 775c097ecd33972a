/*
 * Lists the commands for settings of the running program and for trying out remote configuration,
 * notifications, linked accounts, adverts and the connection. Most act directly on a manager's
 * instance. Those that have something to report pass a title and lines to Tell, and the connection
 * trial does so from a callback when it is done. Lands and boards are chosen by their position in
 * a list that is read again when the command runs.
 */
using static Eightfold.BoardPage;

namespace Eightfold;

/// <summary>Cheats for the program itself, its external services and remote configuration.</summary>
public static partial class BoardLines
{
    /// <summary>
    /// MostValues is both the default and the upper limit for the trial of writing and reading.
    /// </summary>
    private const int MostTestLevel = 71, MostValues = 10_000;

    /// <summary>
    /// The test level is typed from 1 but stored from 0: 1 becomes 0 and 71 becomes 70, and
    /// anything outside is clamped first. The trial of values yields one line for each wrong
    /// result, so an empty result means success and is replaced by a line that says so. The made-up
    /// fault is thrown inside Log.Guard, so that it takes the way of a guarded error.
    /// </summary>
    private static BoardLine[] OfGame =>
    [
        BoardLine.Switch(Game, "Test mode", static () => GameManager.Instance.IsTest, static isOn => GameManager.Instance.IsTest = isOn),
        BoardLine.Switch(Game, "Only the frame rate", static () => GameManager.Instance.IsOnlyFpsTest.Value,
            static isOn => GameManager.Instance.IsOnlyFpsTest.Value = isOn),
        BoardLine.Switch(Game, "Numbers of single things", static () => GameManager.Instance.ShowItemUId,
            static isOn => GameManager.Instance.ShowItemUId = isOn),
        new(Game, "Show what the game costs", static _ => World.Scenes.Find<CheatManager>().OrNull()?.CreateDeviceInfo()),
        new(Game, "Begin the game again", static _ => SceneHelper.ToSceneLoading()) { IsLeaving = true },
        new(Game, "Level of waiting enemies in test mode",
            static values => GameManager.Instance.EnemyTestLevel = (int)Math.Clamp(values[0], 1, MostTestLevel) - 1, new CheatParam("level", Default: 1)),
        new(Game, "A variant of the game", static values => FirebaseRemoteConfigManager.Instance.Fake((RemoteConfigParam)values[0], (int)values[1]),
            new("switch") { Choices = static _ => BoardChoices.All.Of<RemoteConfigParam>() }, new("variant", Default: 1)),
        new(Game, "Address of this device for messages", static _ => Tell("ADDRESS", [new(FirebaseRemoteConfigManager.Instance.FirebaseToken)])),
        new(Game, "When the player would be called back",
            static _ => Tell("REMINDERS", NotificationsManager.Instance.Plan().OrderBy(static reminder => reminder.At)
                .Select(static reminder => new AccountLine(reminder.Title, $"{reminder.At:ddd HH:mm}")))),
        new(Game, "Open a hero's land", static values => MainMenuCanvas.Open(HubReturn.Of(Land.HeroLands[values[0]].ReturnScreens.Won)),
            new CheatParam("land") { Choices = static _ => Land.HeroLands.Select(static (land, i) => (land.Name, (long)i)) }) { IsLeaving = true },
        new(Game, "Boards of the linked account", static values => SocialManager.Instance.ShowLeaderboard(Boards[values[0]].Id),
            new CheatParam("board") { Choices = static _ => Boards.Select(static (board, i) => (board.Name, (long)i)) }),
        new(Game, "Achievements of the linked account", static _ => SocialManager.Instance.ShowAchievement()),
        new(Game, "Progress for the linked account", static values => SocialManager.Instance.ReportProgress($"{values[0]}", values[1]),
            new("achievement", Default: 1), new CheatParam("per cent", Default: 100)),
        new(Game, "Watch an advert", static _ => AdsManager.Instance.ShowVideo("developers", static () => AndroidUtils.ShowToast("The advert was watched")))
        {
            // The board closes as the advert is requested; the toast comes later, from the
            // callback.
            IsLeaving = true
        },
        new(Game, "Try the connection", static values => TryConnection((int)values[0]),
            new CheatParam("header") { Choices = static _ => [("2 bytes of length", 2), ("4 bytes of length", 4)] }),
        new(Game, "Write and read values", static values => Tell("VALUES", TestByteBuffer.Try((int)Math.Clamp(values[0], 1, MostValues), Random.Shared)
            .Select(static wrong => new AccountLine(wrong)).DefaultIfEmpty(new AccountLine("All are read as they were written"))),
            new CheatParam("values", Default: MostValues)),
        new(Game, "Report a made-up fault", static _ => Log.Guard(static () => throw new InvalidOperationException("Crash Game Test"), "a trial")),
    ];

    /// <summary>
    /// The position in this array is the number of the choice, and the same position is looked up
    /// when the command runs. The ids are read from the manager each time.
    /// </summary>
    private static (string Name, string Id)[] Boards =>
    [
        ("All", ""),
        ("Score", LeaderboardIdManager.Instance.ScoreRank),
        ("Pumpkins", LeaderboardIdManager.Instance.PumpkinRank),
        ("Survival", LeaderboardIdManager.Instance.SurvivalRank),
    ];

    /// <summary>
    /// The connector works as a component on a scene object made for this trial. It is given the
    /// header size, 2 or 4 bytes, and a callback that shows its log, so the method itself returns
    /// no result.
    /// </summary>
    private static void TryConnection(int headerSize) => new SceneObject("connection").Add<TestConnector>(connector =>
        (connector.HeaderSize, connector.Done) = (headerSize, static log => Tell("THE CONNECTION", log)));
}
