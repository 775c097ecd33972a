using System.Globalization;

namespace Eightfold;

/// <summary>
/// Calls players back: whenever the game leaves the front, the device gets a reminder for everything that will be worth
/// coming back for, and when the game returns it forgets them all.
/// </summary>
public sealed class NotificationsManager : SingletonMonoDontDestroy<NotificationsManager>
{
    /// <summary>What the server may say to this device, also in the next run.</summary>
    private const string TopicsKey = "push_topics";

    private NotificationsData? _notificationsData;

    private static ConnectionHandler? Session => NetworkController.ConnectionHandler;

    private static DeviceServices Device => World.Device.Services;

    /// <summary>To be called whenever the camp is entered: begins with the player who is logged in, and follows him to another account or language.</summary>
    public void Init()
    {
        if (Session?.IsLogon != true) return;
        FollowTopics();
        if (_notificationsData is not null) return;
        _notificationsData = GameLoaders.NotificationsData.Get();
        RegisterNotificationChannels();
        CancelAllNotification();
    }

    public bool CanPushNotifications() => _notificationsData is not null && Session?.IsLogon == true;

    /// <summary>Hands the device all reminders, at the times that follow from how the player stands now.</summary>
    public void PushAllNotification()
    {
        if (CanPushNotifications()) Device.Reminders.Schedule([.. Plan()]);
    }

    /// <summary>What they would be if he left now.</summary>
    public IEnumerable<Reminder> Plan()
    {
        var now = DateTime.Now;
        return from record in _notificationsData?.Records ?? []
            from interval in NotificationTimes.Of(record, now)
            select new Reminder(record.Title.Localize(), record.Description.Localize(), now + interval, record.AndroidChannelId);
    }

    /// <summary>Also for who comes back to a lost connection.</summary>
    public void CancelAllNotification()
    {
        if (_notificationsData is not null) Device.Reminders.CancelAll();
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

    /// <summary>The server can speak to one player, to a language, and to the player in it. What it says to others is none of his business.</summary>
    private static void FollowTopics()
    {
        var player = Session!.PlayerId.ToString(CultureInfo.InvariantCulture);
        var language = LanguageManager.Instance.SelectedLanguage.ToString();
        string[] topics = [player, language, $"{player}_{language}"];
        var before = World.Device.Settings.Text(TopicsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (var left in before.Except(topics)) Device.Push.Unsubscribe(left);
        foreach (var topic in topics.Except(before)) Device.Push.Subscribe(topic);
        World.Device.Settings.Set(TopicsKey, string.Join(' ', topics));
    }
}
