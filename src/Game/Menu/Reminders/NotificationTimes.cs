namespace Eightfold;

/// <summary>When each kind of reminder is told, as spans from now. One that may not come has none.</summary>
public static class NotificationTimes
{
    private const int WeeksAhead = 50;
    private const int DaysOfWeek = 7;

    /// <summary>The arena calls six hours before its season ends, and only who leaves in the six hours before that.</summary>
    private const long ArenaSeconds = 21600;

    /// <summary>From this hour on one may be called, and up to that one.</summary>
    private const int Morning = 9, Night = 22;

    /// <summary>What falls into the night waits for the morning; what is over by then, or already now, isn't told.</summary>
    public static IEnumerable<TimeSpan> Of(NotificationElementData record, DateTime now) => All(record, now)
        .Where(span => span > TimeSpan.Zero)
        .Select(span => (Due: span, Told: ByDay(now + span) - now))
        .Where(time => record.Type != NotificationTypes.EndPvP || time.Told - time.Due < TimeSpan.FromSeconds(ArenaSeconds))
        .Select(time => time.Told).Distinct();

    private static DateTime ByDay(DateTime at) =>
        at.Hour < Morning ? at.Date.AddHours(Morning) : at.Hour >= Night ? at.Date.AddDays(1).AddHours(Morning) : at;

    private static IEnumerable<TimeSpan> All(NotificationElementData record, DateTime now) => record.Type switch
    {
        NotificationTypes.FreeGacha => FreeGacha(),
        NotificationTypes.BackingToDailyReward when NotificationInGameData.IsClaimedDailyReward => [],
        NotificationTypes.IncompleteDailyQuest when Money(MoneyType.QuestPoint) > 0 => [],
        NotificationTypes.Maintain => [],
        NotificationTypes.Weekend => Weekly(record, now),
        NotificationTypes.EndPvP => CanPlay(FeatureType.ARENA) ? EndOfArena() : [],
        NotificationTypes.BackingToDailyDungeon => CanEnterDungeon() && !NotificationInGameData.IsCameDailyDungeon ? InHours(record) : [],
        NotificationTypes.BackingToSurvival => CanPlay(FeatureType.SURVIVAL) && !NotificationInGameData.IsCameSurvival ? InHours(record) : [],
        NotificationTypes.FullEnergy => FullEnergy(record),
        _ => AtHours(record, now),
    };

    /// <summary>On each of the days at each of the hours, also those that are over today.</summary>
    private static IEnumerable<TimeSpan> AtHours(NotificationElementData record, DateTime now) =>
        from day in record.Of(PushingTypes.OrdinalDay)
        from hour in record.Of(PushingTypes.AccurateHour)
        select now.Date.AddDays(day).AddHours(hour) - now;

    private static IEnumerable<TimeSpan> InHours(NotificationElementData record) =>
        record.Of(PushingTypes.OrdinalHour).Select(hours => TimeSpan.FromHours(hours));

    /// <summary>For many weeks. Who leaves on the morning of such a day has thought of it himself.</summary>
    private static IEnumerable<TimeSpan> Weekly(NotificationElementData record, DateTime now) =>
        from weekday in record.Of(PushingTypes.DayOfTheWeek)
        let days = ((int)weekday - (int)now.DayOfWeek + DaysOfWeek) % DaysOfWeek
        where days > 0 || now.Hour is <= 5 or >= 11
        from hour in record.Of(PushingTypes.AccurateHour)
        from week in Enumerable.Range(0, WeeksAhead)
        let span = now.Date.AddDays(days + week * DaysOfWeek).AddHours(hour) - now
        where span > TimeSpan.Zero
        select span;

    /// <summary>When the next of the better chests can be opened for nothing again: tomorrow, where today's videos are watched.</summary>
    private static IEnumerable<TimeSpan> FreeGacha()
    {
        if (DataAccountPlayer.PlayerShop is not { } shop) return [];
        var (player, now) = (PlayerContext.Local, GameManager.GetCurrentTime());
        return Loaders.ShopGacha.Get()!.Packs.Where(chest => chest is { IsPremium: true, Event: null })
            .Select(chest => chest.BaseMaxVideos > 0 && chest.VideosLeft(player) == 0
                ? TimeHelper.NextMidNightTimeStamp(now) + 1
                : shop.ActiveFreeTimeGacha.GetValueOrDefault(chest.Id))
            .Where(free => free > now).Order().Take(1).Select(free => TimeSpan.FromSeconds(free - now));
    }

    private static IEnumerable<TimeSpan> FullEnergy(NotificationElementData record)
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } info) return [];
        var stamina = info.GetMoney(MoneyType.Stamina);
        if (record.Of(PushingTypes.CountEnergy) is not [var few, ..] || few <= stamina || PlayerBasicInfo.Config.StaminaIntervalValue <= 0) return [];
        var steps = (info.GetMaxStamina() - stamina) / PlayerBasicInfo.Config.StaminaIntervalValue;
        return [TimeSpan.FromSeconds(steps * PlayerBasicInfo.Config.StaminaIntervalTime)];
    }

    private static IEnumerable<TimeSpan> EndOfArena()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.ARENA) is not { } season) return [];
        var left = (season.IsInTime() ? season.EndTime : season.StartTime) - GameManager.GetCurrentTime() - ArenaSeconds;
        return left is >= 0 and < ArenaSeconds ? [TimeSpan.FromSeconds(left)] : [];
    }

    private static bool CanEnterDungeon() => CanPlay(FeatureType.DAILY_DUNGEON)
        && Money(MoneyType.DungeonGoldTicket) + Money(MoneyType.DungeonCrystalTicket) + Money(MoneyType.DungeonItemTicket) > 0;

    private static bool CanPlay(FeatureType feature) => Loaders.FeatureRequiredConfigAsset.Get()!.CanPlay(feature);

    private static long Money(MoneyType type) => DataAccountPlayer.Own.Info.GetMoney(type);
}
