using System.Globalization;

namespace Eightfold;

/// <summary>The words, channel and hours of each kind of reminder.</summary>
public sealed class NotificationsData : SheetAsset<NotificationsData>
{
    /// <summary>What stands for "none" in a list of times.</summary>
    private const string None = "-1";

    public List<NotificationElementData> Records { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "notification_type")) Records.Add(Read(group[0]));
    }

    private static NotificationElementData Read(SheetRow row)
    {
        var times = new Dictionary<PushingTypes, List<float>>();
        for (var i = 1; row.Has($"push_type_{i}"); i++)
            if (row.String($"push_value_{i}") is { Length: > 0 } values and not None)
                times.TryAdd(row.Enum<PushingTypes>($"push_type_{i}"),
                    [.. values.Split('/').Select(value => float.Parse(value, CultureInfo.InvariantCulture))]);
        return new NotificationElementData(row.Enum<NotificationTypes>("notification_type"), row.String("title"), row.String("description"),
            row.String("android_channel_id"), row.String("android_channel_name"), row.String("android_channel_description"), times);
    }
}

/// <summary>All texts are keys, but for the channel's id.</summary>
public sealed record NotificationElementData(
    NotificationTypes Type, string Title, string Description, string AndroidChannelId, string AndroidChannelName, string AndroidChannelDescription,
    Dictionary<PushingTypes, List<float>> Times)
{
    /// <summary>A list that the kind needs and doesn't have is told, and empty.</summary>
    public List<float> Of(PushingTypes type)
    {
        if (Times.TryGetValue(type, out var values)) return values;
        Log.Error($"{Type}: Null Pushing Data ({type})");
        return [];
    }
}

/// <summary>What the player is called back for.</summary>
public enum NotificationTypes
{
    FreeGacha,
    BackingToDailyReward,
    IncompleteDailyQuest,

    /// <summary>Never comes from the device itself.</summary>
    Maintain,
    ReceivingGift1,
    ReceivingGift2,
    ReceivingGift3,
    ReceivingGift4,
    ReceivingGift5,
    ReceivingGift6,
    ReceivingGift7,
    BackingToGame1,
    BackingToGame2,
    Weekend,
    EndPvP,
    BackingToDailyDungeon,
    BackingToSurvival,
    FullEnergy,
}

/// <summary>How the numbers of a list are meant.</summary>
public enum PushingTypes
{
    None = -1,

    /// <summary>Whole days from today.</summary>
    OrdinalDay,

    /// <summary>The hour of a day, 18.5 being half past six.</summary>
    AccurateHour,

    /// <summary>Below so much stamina.</summary>
    CountEnergy,

    /// <summary>0 is Sunday.</summary>
    DayOfTheWeek,

    /// <summary>Hours from now.</summary>
    OrdinalHour,
}
