/*
 * Gives each test server its own folder for accounts, together with options that make runs
 * repeatable. Each call of Options takes new ports and a new random generator with the same seed,
 * so several servers can use one folder in turn. Servers should be stopped before Dispose deletes
 * the folder with its content.
 */
namespace Eightfold.Server.Tests;

public sealed class TemporaryFolder : IDisposable
{
    /// <summary>
    /// An event opens on first_day for the given number of days, and again after each period in the
    /// last column. SURVIVAL therefore changes on January 5 and 19 without a gap. Tests rely on
    /// these dates.
    /// </summary>
    private const string Events = """
        event,data_id,first_day,days,every
        ARENA,1,2026-01-05,7,7
        SURVIVAL,1,2026-01-05,14,14
        SURVIVAL2,1,2026-01-05,7,7
        TOWER,1,2026-01-01,30,30
        EVENT_WEEKLY_CHALLENGE,1,2026-01-05,5,7
        EVENT_GOLDEN_TIME,1,2026-01-09,3,7
        EVENT_LUCKY_DAY,1,2026-01-07,7,28
        EVENT_TAVERN,1,2026-01-12,10,28
        EVENT_WEEKLY_SHOP,1,2026-01-05,7,7
        EVENT_BUNDLE,3,2026-01-05,7,28
        EVENT_BUNDLE,4,2026-01-19,7,28
        EVENT_GACHA_RATE_UP,1,2026-01-19,7,28
        EVENT_RUZIRO_GACHA,1,2026-01-12,14,63
        EVENT_ZEZOZIR_GACHA,1,2026-02-02,14,63
        EVENT_RAREDU_GACHA,1,2026-02-23,14,63
        EVENT_LUNAR_NEW_YEAR_GACHA,1,2026-02-14,14,354
        EVENT_GIFT_CODE,1,2026-01-01,3650,3650
        EVENT_ADS_BUFF_POWER_CAMPAIGN,1,2026-01-01,7,7
        GUILD_WAR,1,2026-01-05,7,7
        EVENT_PIGGY_GEM,1,2026-01-05,21,28
        EVENT_PIGGY_GOLD,1,2026-01-05,21,28
        EVENT_BOSS_TRIAL,1,2026-07-20,14,28
        EVENT_RUDEVAV_TRAINING,6,2027-07-05,14,364
        EVENT_RUDEVAV_TREASURE,6,2027-07-05,14,364
        EVENT_RUDEVAV_OFFER,6,2027-07-05,14,364
        EVENT_BOSS_TRIAL_SHOP,1,2026-07-20,14,28
        EVENT_BOSS_TRIAL_LEADERBOARD,1,2026-07-20,14,28
        """;

    /// <summary>
    /// The system adds a unique ending to the prefix, so parallel tests don't share a folder.
    /// </summary>
    public string Path { get; } = Directory.CreateTempSubdirectory("eightfold").FullName;

    /// <summary>Options for a server that stores its accounts in this folder. Its date and random numbers are the same in each run.</summary>
    public ServerOptions Options(TimeProvider? clock = null) => new(Path, TestWorld.ContentFolder)
    {
        IsForDevelopers = true, GamePort = PortAllocator.Next(), ConfigurationPort = PortAllocator.Next(), Clock = clock ?? new ManualClock("2026-07-08"),
        Random = new Random(1),
        // A fixed calendar, so that changes to the game's own don't affect the tests.
        Calendar = new EventCalendar(Sheet.Read(Events, "events"), []),
    };

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
