using System.Globalization;

namespace Eightfold;

/// <summary>Table of the reminders: texts, Android notification channel, and times.</summary>
public sealed class ReminderData : SheetAsset<ReminderData>
{
    /// <summary>Table entry for an empty list of times.</summary>
    private const string NoTimes = "-1";

    public List<ReminderRecord> Records { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "notification_type")) Records.Add(Read(group[0]));
    }

    private static ReminderRecord Read(SheetRow row)
    {
        var times = new Dictionary<ReminderTimeType, List<float>>();
        for (var i = 1; row.HasColumn($"push_type_{i}"); i++)
            if (row.String($"push_value_{i}") is { Length: > 0 } values and not NoTimes)
                times.TryAdd(row.Enum<ReminderTimeType>($"push_type_{i}"),
                    [.. values.Split('/').Select(value => float.Parse(value, CultureInfo.InvariantCulture))]);
        return new ReminderRecord(row.Enum<ReminderType>("notification_type"), row.String("title"), row.String("description"),
            row.String("android_channel_id"), row.String("android_channel_name"), row.String("android_channel_description"), times);
    }
}

/// <summary>A kind of reminder. All texts are text keys, except for the id of the channel.</summary>
public sealed record ReminderRecord(
    ReminderType Type, string Title, string Description, string AndroidChannelId, string AndroidChannelName, string AndroidChannelDescription,
    Dictionary<ReminderTimeType, List<float>> Times)
{
    /// <summary>Returns the numbers of one type. If there are none, logs an error and returns an empty list.</summary>
    public List<float> GetTimes(ReminderTimeType type)
    {
        if (Times.TryGetValue(type, out var values)) return values;
        Log.Error($"{Type}: Null Pushing Data ({type})");
        return [];
    }
}

/// <summary>Kinds of reminders. Names are used in the table.</summary>
public enum ReminderType
{
    /// <summary>A premium chest is free again.</summary>
    FreeGacha,

    /// <summary>Today's login reward hasn't been claimed.</summary>
    BackingToDailyReward,

    /// <summary>The player has no daily quest points yet.</summary>
    IncompleteDailyQuest,

    /// <summary>Server maintenance. Never scheduled on the device.</summary>
    Maintain,

    /// <summary>First of seven reminders of a gift, each of which is due on a later day.</summary>
    ReceivingGift1,

    ReceivingGift2,
    ReceivingGift3,
    ReceivingGift4,
    ReceivingGift5,
    ReceivingGift6,
    ReceivingGift7,

    /// <summary>First of two invitations to return to the game, the second of which is due later.</summary>
    BackingToGame1,

    BackingToGame2,
    Weekend,

    /// <summary>The arena season ends soon.</summary>
    EndPvP,

    BackingToDailyDungeon,
    BackingToSurvival,

    /// <summary>The stamina has been regenerated.</summary>
    FullEnergy,
}

/// <summary>Meaning of the numbers in a list of times.</summary>
public enum ReminderTimeType
{
    None = -1,

    /// <summary>Whole days from today.</summary>
    OrdinalDay,

    /// <summary>Hour of the day, with fractions: 18.5 is half past six in the evening.</summary>
    AccurateHour,

    /// <summary>Amount of stamina. The reminder is only scheduled if the player has less.</summary>
    CountEnergy,

    /// <summary>0 is Sunday.</summary>
    DayOfTheWeek,

    /// <summary>Hours from now.</summary>
    OrdinalHour,
}
