using System.Globalization;

namespace Eightfold;

/// <summary>
/// Calls players back: whenever the game leaves the front, the device gets a reminder for everything that will be worth
/// coming back for, and when the game returns it forgets them all.
/// </summary>
public sealed class NotificationsManager : SingletonMonoDontDestroy<NotificationsManager>
{
    private NotificationsData? _notificationsData;
    private bool _isInited;

    private static ConnectionHandler? Session => NetworkController.ConnectionHandler;

    private static DeviceServices Device => World.Device.Services;

    /// <summary>Begins with it, once a run, for the player who is logged in.</summary>
    public void Init()
    {
        if (_isInited) return;
        _isInited = true;
        if (!CanPushNotifications()) return;
        _notificationsData = Loaders.NotificationsData.Get();
        RegisterNotificationChannels();
        CancelAllNotification();
        SubscribeTopics();
    }

    public bool CanPushNotifications() => _isInited && Session?.IsLogon == true;

    /// <summary>Hands the device all reminders, at the times that follow from how the player stands now.</summary>
    public void PushAllNotification()
    {
        if (!CanPushNotifications() || _notificationsData is null) return;
        var now = DateTime.Now;
        Device.Reminders.Schedule([.. from record in _notificationsData.Records
            from interval in NotificationTimes.Of(record, now)
            select new Reminder(record.Title.Localize(), record.Description.Localize(), now + interval, record.AndroidChannelId)]);
    }

    public void CancelAllNotification()
    {
        if (CanPushNotifications()) Device.Reminders.CancelAll();
    }

    protected override void OnAppPaused(bool isPaused)
    {
        if (isPaused) PushAllNotification();
        else CancelAllNotification();
    }

    protected override void OnAppQuitting() => PushAllNotification();

    /// <summary>Kinds may share a channel: the first one names it.</summary>
    private void RegisterNotificationChannels()
    {
        foreach (var record in _notificationsData!.Records.DistinctBy(record => record.AndroidChannelId))
            Device.Reminders.AddChannel(record.AndroidChannelId, record.AndroidChannelName.Localize(), record.AndroidChannelDescription.Localize());
    }

    /// <summary>The server can speak to one player, to a language, and to the player in it.</summary>
    private static void SubscribeTopics()
    {
        var player = Session!.PlayerId.ToString(CultureInfo.InvariantCulture);
        var language = LanguageManager.Instance.SelectedLanguage.ToString();
        Device.Push.Subscribe(player);
        Device.Push.Subscribe(language);
        Device.Push.Subscribe($"{player}_{language}");
    }
}
