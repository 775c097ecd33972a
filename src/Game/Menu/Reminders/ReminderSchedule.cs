namespace Eightfold;

/// <summary>Calculates when reminders are due, as time spans from now. A reminder that doesn't apply has none.</summary>
public static class ReminderSchedule
{
    private const int ScheduledWeeks = 50;

    /// <summary>
    /// The arena reminder is due six hours before the season ends, or before the next one begins. It is only scheduled
    /// if the player leaves the game in the six hours before that.
    /// </summary>
    private const long ArenaReminderLeadSeconds = 21600;

    /// <summary>Hours of the day between which reminders may appear.</summary>
    private const int DayStartHour = 9, DayEndHour = 22;

    /// <summary>
    /// Returns the times for one kind of reminder. Those at night are moved to the next morning, and those that have
    /// passed are left out. The arena reminder is also left out if its season would be over by then.
    /// </summary>
    public static IEnumerable<TimeSpan> GetTimes(ReminderRecord record, DateTime now) => GetDueTimes(record, now)
        .Where(span => span > TimeSpan.Zero)
        .Select(span => (Due: span, Shown: MoveToDaytime(now + span) - now))
        .Where(time => record.Type != ReminderType.EndPvP || time.Shown - time.Due < TimeSpan.FromSeconds(ArenaReminderLeadSeconds))
        .Select(time => time.Shown).Distinct();

    private static DateTime MoveToDaytime(DateTime time) =>
        time.Hour < DayStartHour ? time.Date.AddHours(DayStartHour) : time.Hour >= DayEndHour ? time.Date.AddDays(1).AddHours(DayStartHour) : time;

    private static IEnumerable<TimeSpan> GetDueTimes(ReminderRecord record, DateTime now) => record.Type switch
    {
        ReminderType.FreeGacha => FreeGacha(),
        ReminderType.BackingToDailyReward when DataAccountPlayer.PlayerDailyLogin?.CanClaim != true => [],
        ReminderType.IncompleteDailyQuest when GetMoney(MoneyType.QuestPoint) > 0 => [],
        ReminderType.Maintain => [],
        ReminderType.Weekend => Weekly(record, now),
        ReminderType.EndPvP => CanPlay(FeatureType.ARENA) ? EndOfArena() : [],
        ReminderType.BackingToDailyDungeon => CanEnterDungeon() && !SessionActivity.HasPlayedDailyDungeon ? InHours(record) : [],
        ReminderType.BackingToSurvival => CanPlay(FeatureType.SURVIVAL) && !SessionActivity.HasPlayedSurvival ? InHours(record) : [],
        ReminderType.FullEnergy => FullEnergy(record),
        _ => AtHours(record, now),
    };

    /// <summary>Returns every combination of the days and hours in the reminder's record, including those that have passed today.</summary>
    private static IEnumerable<TimeSpan> AtHours(ReminderRecord record, DateTime now) =>
        from day in record.GetTimes(ReminderTimeType.OrdinalDay)
        from hour in record.GetTimes(ReminderTimeType.AccurateHour)
        select now.Date.AddDays(day).AddHours(hour) - now;

    private static IEnumerable<TimeSpan> InHours(ReminderRecord record) =>
        record.GetTimes(ReminderTimeType.OrdinalHour).Select(hours => TimeSpan.FromHours(hours));

    /// <summary>
    /// Returns every combination of the weekdays and hours in the reminder's record, for many weeks ahead. If the
    /// player leaves the game in the morning of one of these weekdays, that weekday is left out.
    /// </summary>
    private static IEnumerable<TimeSpan> Weekly(ReminderRecord record, DateTime now) =>
        from weekday in record.GetTimes(ReminderTimeType.DayOfTheWeek)
        let days = ((int)weekday - (int)now.DayOfWeek + TimeHelper.DaysInWeek) % TimeHelper.DaysInWeek
        where days > 0 || now.Hour is <= 5 or >= 11
        from hour in record.GetTimes(ReminderTimeType.AccurateHour)
        from week in Enumerable.Range(0, ScheduledWeeks)
        let span = now.Date.AddDays(days + week * TimeHelper.DaysInWeek).AddHours(hour) - now
        where span > TimeSpan.Zero
        select span;

    /// <summary>
    /// Returns the time at which the next premium chest is free again. If today's free ads for a chest have been used
    /// up, that is at midnight.
    /// </summary>
    private static IEnumerable<TimeSpan> FreeGacha()
    {
        if (DataAccountPlayer.PlayerShop is not { } shop) return [];
        var (player, now) = (PlayerContext.Local, GameManager.GetCurrentTime());
        return AssetPaths.ShopChests.Get()!.Chests.Where(chest => chest is { IsPremium: true, Event: null })
            .Select(chest => chest.BaseMaxAdDraws > 0 && chest.RemainingAdDraws(player) == 0
                ? TimeHelper.GetLastSecondOfDayTimestamp(now) + 1
                : shop.NextFreeDrawTimes.GetValueOrDefault(chest.Id))
            .Where(freeTime => freeTime > now).Order().Take(1).Select(freeTime => TimeSpan.FromSeconds(freeTime - now));
    }

    private static IEnumerable<TimeSpan> FullEnergy(ReminderRecord record)
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } info) return [];
        var stamina = info.GetMoney(MoneyType.Stamina);
        if (record.GetTimes(ReminderTimeType.CountEnergy) is not [var threshold, ..] || threshold <= stamina || PlayerBasicInfo.Config.StaminaRegenAmount <= 0)
            return [];
        var regenerations = (info.GetMaxStamina() - stamina) / PlayerBasicInfo.Config.StaminaRegenAmount;
        return [TimeSpan.FromSeconds(regenerations * PlayerBasicInfo.Config.StaminaRegenSeconds)];
    }

    private static IEnumerable<TimeSpan> EndOfArena()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.ARENA) is not { } season) return [];
        var secondsLeft = (season.IsRunning() ? season.EndTime : season.StartTime) - GameManager.GetCurrentTime() - ArenaReminderLeadSeconds;
        return secondsLeft is >= 0 and < ArenaReminderLeadSeconds ? [TimeSpan.FromSeconds(secondsLeft)] : [];
    }

    private static bool CanEnterDungeon() => CanPlay(FeatureType.DAILY_DUNGEON)
        && GetMoney(MoneyType.DungeonGoldTicket) + GetMoney(MoneyType.DungeonCrystalTicket) + GetMoney(MoneyType.DungeonItemTicket) > 0;

    private static bool CanPlay(FeatureType feature) => AssetPaths.FeatureRequirements.Get()!.IsActivated(feature);

    private static long GetMoney(MoneyType type) => DataAccountPlayer.Account.Info.GetMoney(type);
}
