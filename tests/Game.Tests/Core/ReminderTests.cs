/*
 * Checks when reminders fall due, given a record, the player's data and the current time. Each
 * test fills the static player data that its reminder type reads, then compares the time spans
 * from ReminderSchedule with the expected ones. Spans count from the time passed in, while seasons
 * and free draws are set relative to the server time. The game world has to exist before that data
 * is set, and is disposed after each test.
 */
namespace Eightfold.Tests;

public sealed class ReminderTests : IDisposable
{
    private static readonly DateTime Friday = new(2026, 12, 18, 12, 0, 0);

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no case sees the world of
    /// another.
    /// </summary>
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// From Friday noon to Saturday at 10:00 is 22 hours. On Saturday at noon that hour has passed,
    /// so the first reminder comes a week later less two hours, after 166.
    /// </summary>
    [Theory]
    [InlineData("2026-12-18 12:00", 50, 22)]
    [InlineData("2026-12-19 08:00", 0, 0)]
    [InlineData("2026-12-19 12:00", 49, 7 * 24 - 2)]
    public void WeekendRemindersCoverAYear(string now, int count, double hoursToFirst)
    {
        var reminder = CreateRecord(ReminderType.Weekend, (ReminderTimeType.DayOfTheWeek, 6), (ReminderTimeType.AccurateHour, 10));
        var spans = ReminderSchedule.GetTimes(reminder, DateTime.Parse(now)).ToList();
        // Without reminders, FirstOrDefault returns a zero span, hence the 0 hours expected along
        // with a count of 0.
        Assert.Equal((count, hoursToFirst), (spans.Count, spans.FirstOrDefault().TotalHours));
    }

    [Theory]
    [InlineData(10, 4)]
    [InlineData(13, null)]
    [InlineData(5, null)]
    public void ArenaReminderIsDueSixHoursBeforeEndOfSeason(int hoursLeft, int? hours)
    {
        var now = GameManager.GetCurrentTime();
        // With 10 hours left, the reminder is due in 10 - 6 = 4. With 5 left, that moment has
        // already passed.
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.ARENA] = new EventRun { StartTime = now - 10, EndTime = now + hoursLeft * 3600 };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature { FeatureId = FeatureType.ARENA, State = ServerFeatureState.OPEN }];
        Assert.Equal(hours is { } expected ? [TimeSpan.FromHours(expected)] : [], ReminderSchedule.GetTimes(CreateRecord(ReminderType.EndPvP), Friday));
    }

    [Fact]
    public void FreeDrawReminderOnlyCoversPremiumChests()
    {
        var now = GameManager.GetCurrentTime();
        var premium = AssetPaths.ShopChests.Get()!.Chests.First(chest => chest.IsPremium).Id;
        var basic = AssetPaths.ShopChests.Get()!.Chests.First(chest => !chest.IsPremium).Id;
        // The basic chest becomes free first, so a span of 50 seconds would show up if it were
        // counted.
        DataAccountPlayer.PlayerShop = new PlayerShop { NextFreeDrawTimes = { [premium] = now + 100, [basic] = now + 50 } };
        Assert.Equal([TimeSpan.FromSeconds(100)], ReminderSchedule.GetTimes(CreateRecord(ReminderType.FreeGacha), Friday));
    }

    [Fact]
    public void FreeDrawReminderWaitsForResetOfAdLimit()
    {
        // The server clock is set to the same noon as the time passed in, since the result depends
        // on the time until midnight.
        GameManager.SetServerTime(new DateTimeOffset(Friday, TimeSpan.Zero).ToUnixTimeSeconds());
        // Each of these chests has to be at its limit, as one with ads left could be due after 600
        // seconds already.
        var chests = AssetPaths.ShopChests.Get()!.Chests.Where(chest => chest is { IsPremium: true, Event: null }).ToList();
        DataAccountPlayer.PlayerShop = new PlayerShop
        {
            NextFreeDrawTimes = chests.ToDictionary(chest => chest.Id, _ => GameManager.GetCurrentTime() + 600),
            ChestAdsWatchedToday = chests.ToDictionary(chest => chest.Id, chest => chest.BaseMaxAdDraws),
        };
        // The ad limit resets at midnight, and the reminder waits until the morning.
        Assert.Equal([TimeSpan.FromHours(21)], ReminderSchedule.GetTimes(CreateRecord(ReminderType.FreeGacha), Friday));
    }

    /// <summary>The reward can have been claimed before the game was last started.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void OnlyUnclaimedDailyRewardIsAnnounced(bool isUnclaimed, int count)
    {
        DataAccountPlayer.PlayerDailyLogin = new PlayerDailyLogin { HasUnclaimedReward = isUnclaimed };
        // On day 0, 19:00 is still ahead of Friday noon, so the two cases differ only in the
        // unclaimed reward.
        Assert.Equal(count, ReminderSchedule.GetTimes(
            CreateRecord(ReminderType.BackingToDailyReward, (ReminderTimeType.OrdinalDay, 0), (ReminderTimeType.AccurateHour, 19)), Friday).Count());
    }

    /// <summary>Reminders due at night wait until the morning. Draws that are already free aren't announced.</summary>
    [Theory]
    [InlineData("2026-12-18 12:00", 4, "2026-12-18 16:00")]
    [InlineData("2026-12-18 12:00", 12, "2026-12-19 09:00")]
    [InlineData("2026-12-18 03:00", 1, "2026-12-18 09:00")]
    [InlineData("2026-12-18 12:00", 0, null)]
    public void NoReminderIsDueAtNight(string now, int hours, string? expectedTime)
    {
        var premium = AssetPaths.ShopChests.Get()!.Chests.First(chest => chest.IsPremium).Id;
        DataAccountPlayer.PlayerShop = new PlayerShop { NextFreeDrawTimes = { [premium] = GameManager.GetCurrentTime() + hours * 3600 } };
        // Noon plus 12 hours is midnight, which moves to 09:00 the next day. 03:00 plus 1 hour is
        // 04:00, which moves to 09:00 the same day. 16:00 is kept.
        Assert.Equal(expectedTime is null ? [] : [DateTime.Parse(expectedTime)],
            ReminderSchedule.GetTimes(CreateRecord(ReminderType.FreeGacha), DateTime.Parse(now)).Select(span => DateTime.Parse(now) + span));
    }

    [Fact]
    public void ReminderTableHasEveryType()
    {
        var data = GameAssetPaths.ReminderData.Get()!;
        // This compares the order too, so the records must be listed in the order of the enum
        // values. The next check relies on it by using an index.
        Assert.Equal(Enum.GetValues<ReminderType>(), data.Records.Select(record => record.Type));
        Assert.Equal([0, 1], data.Records[1].GetTimes(ReminderTimeType.OrdinalDay));
        // ToList runs each schedule to its end, so that problems are logged even if the times are
        // computed lazily.
        foreach (var record in data.Records) _ = ReminderSchedule.GetTimes(record, Friday).ToList();
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>
    /// Each time type gets a list with one value. A type may be passed only once, as ToDictionary
    /// throws on a duplicate key.
    /// </summary>
    private static ReminderRecord CreateRecord(ReminderType type, params (ReminderTimeType Type, float Value)[] times) =>
        new(type, "", "", "", "", "", times.ToDictionary(time => time.Type, time => new List<float> { time.Value }));
}
