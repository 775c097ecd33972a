namespace Eightfold.Tests;

public sealed class ReminderTests : IDisposable
{
    private static readonly DateTime Friday = new(2026, 12, 18, 12, 0, 0);

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("2026-12-18 12:00", 50, 22)]
    [InlineData("2026-12-19 08:00", 0, 0)]
    [InlineData("2026-12-19 12:00", 49, 7 * 24 - 2)]
    public void TheWeekendIsAnnouncedForAYear(string now, int count, double firstHours)
    {
        var spans = ReminderSchedule.Of(Record(NotificationTypes.Weekend, (PushingTypes.DayOfTheWeek, 6), (PushingTypes.AccurateHour, 10)),
            DateTime.Parse(now)).ToList();
        Assert.Equal((count, firstHours), (spans.Count, spans.FirstOrDefault().TotalHours));
    }

    [Theory]
    [InlineData(10, 4)]
    [InlineData(13, null)]
    [InlineData(5, null)]
    public void TheArenaCallsSixHoursBeforeItsEnd(int hoursLeft, int? hours)
    {
        var now = GameManager.GetCurrentTime();
        DataAccountPlayer.PlayerEventTimes.EventTimes[GameEventType.ARENA] = new EventTime { StartTime = now - 10, EndTime = now + hoursLeft * 3600 };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature { FeatureId = FeatureType.ARENA, State = ServerFeatureState.OPEN }];
        Assert.Equal(hours is { } expected ? [TimeSpan.FromHours(expected)] : [], ReminderSchedule.Of(Record(NotificationTypes.EndPvP), Friday));
    }

    [Fact]
    public void OnlyTheNextFreeChestOfTheBetterOnesIsWorthACall()
    {
        var now = GameManager.GetCurrentTime();
        var premium = Loaders.ShopGacha.Get()!.Packs.First(chest => chest.IsPremium).Id;
        var plain = Loaders.ShopGacha.Get()!.Packs.First(chest => !chest.IsPremium).Id;
        DataAccountPlayer.PlayerShop = new PlayerShop { NextFreeDrawTimes = { [premium] = now + 100, [plain] = now + 50 } };
        Assert.Equal([TimeSpan.FromSeconds(100)], ReminderSchedule.Of(Record(NotificationTypes.FreeGacha), Friday));
    }

    [Fact]
    public void WhoseVideosAreWatchedIsCalledTomorrow()
    {
        GameManager.SetServerTime(new DateTimeOffset(Friday, TimeSpan.Zero).ToUnixTimeSeconds());
        var chests = Loaders.ShopGacha.Get()!.Packs.Where(chest => chest is { IsPremium: true, Event: null }).ToList();
        DataAccountPlayer.PlayerShop = new PlayerShop
        {
            NextFreeDrawTimes = chests.ToDictionary(chest => chest.Id, _ => GameManager.GetCurrentTime() + 600),
            AdsWatchedToday = chests.ToDictionary(chest => chest.Id, chest => chest.BaseMaxAdDraws),
        };
        // The ad limit resets at midnight, and the reminder waits until the morning.
        Assert.Equal([TimeSpan.FromHours(21)], ReminderSchedule.Of(Record(NotificationTypes.FreeGacha), Friday));
    }

    /// <summary>Reminders due at night wait until the morning. Draws that are already free aren't announced.</summary>
    [Theory]
    [InlineData("2026-12-18 12:00", 4, "2026-12-18 16:00")]
    [InlineData("2026-12-18 12:00", 12, "2026-12-19 09:00")]
    [InlineData("2026-12-18 03:00", 1, "2026-12-18 09:00")]
    [InlineData("2026-12-18 12:00", 0, null)]
    public void NobodyIsWoken(string now, int hours, string? told)
    {
        var premium = Loaders.ShopGacha.Get()!.Packs.First(chest => chest.IsPremium).Id;
        DataAccountPlayer.PlayerShop = new PlayerShop { NextFreeDrawTimes = { [premium] = GameManager.GetCurrentTime() + hours * 3600 } };
        Assert.Equal(told is null ? [] : [DateTime.Parse(told)],
            ReminderSchedule.Of(Record(NotificationTypes.FreeGacha), DateTime.Parse(now)).Select(span => DateTime.Parse(now) + span));
    }

    [Fact]
    public void TheTableKnowsEveryKind()
    {
        var data = GameLoaders.NotificationsData.Get()!;
        Assert.Equal(Enum.GetValues<NotificationTypes>(), data.Records.Select(record => record.Type));
        Assert.Equal([0, 1], data.Records[1].Of(PushingTypes.OrdinalDay));
        foreach (var record in data.Records) _ = ReminderSchedule.Of(record, Friday).ToList();
        Assert.Empty(_world.Complaints);
    }

    private static NotificationElementData Record(NotificationTypes type, params (PushingTypes Type, float Value)[] times) =>
        new(type, "", "", "", "", "", times.ToDictionary(time => time.Type, time => new List<float> { time.Value }));
}
